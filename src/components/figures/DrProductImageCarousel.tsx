import { readTexts } from '../../api/core/fields';
import { Picture } from '../base/Picture';
import { Carousel } from './Carousel';

interface Props {
  /** As they came: what is no address is left out. */
  uris: string[] | null | undefined;
  width: number;
  height: number;
  /** Stands there when none is left. */
  fallbackUri?: string;
  showDots?: boolean;
  /** How far the dots stand above the lower edge. */
  dotsBottom?: number;
}

/** The pictures of a product, turned by the finger. */
export function DrProductImageCarousel({ uris, width, height, fallbackUri, showDots = true, dotsBottom }: Props) {
  const pictures = readTexts(uris);
  const size = { width, height };
  if (pictures.length < 2) return <Picture uri={pictures[0] ?? fallbackUri} style={size} />;
  return (
    <Carousel width={width} dots={{ ...DOTS, place: showDots ? 'on' : 'none', bottom: dotsBottom }}>
      {pictures.map((uri, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
        <Picture key={index} uri={uri} style={size} />
      ))}
    </Carousel>
  );
}

const DOTS = { active: [14, 6], other: [6, 6] } as const;
