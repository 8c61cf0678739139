import { readTexts } from '../../api/core/fields';
import { Picture } from '../base/Picture';
import { space } from '../tokens';
import { Carousel } from './Carousel';

interface Props {
  /** As they came: what is no address is left out. */
  uris: string[] | null | undefined;
  width: number;
  height: number;
  /** Stands there when none is left. */
  fallbackUri?: string;
  showDots?: boolean;
  /** How far the page lies over the foot of the pictures; then the dots stand above it, on a ground of their own. */
  overlap?: number;
  /** Names them where they stand for themselves, and not in a button. */
  label?: string;
}

/** The pictures of a product, turned by the finger. */
export function DrProductImageCarousel({ uris, width, height, fallbackUri, showDots = true, overlap, label }: Props) {
  const pictures = readTexts(uris);
  const size = { width, height };
  if (pictures.length < 2) return <Picture uri={pictures[0] ?? fallbackUri} goods style={size} />;
  return (
    <Carousel
      label={label}
      width={width}
      dots={{ ...(overlap ? onShade(overlap) : SMALL), place: showDots ? 'on' : 'none' }}
    >
      {pictures.map((uri, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
        <Picture key={index} uri={uri} goods style={size} />
      ))}
    </Carousel>
  );
}

const SMALL = { active: [14, 6], other: [6, 6] } as const;
const onShade = (overlap: number) => ({ ...SMALL, shaded: true, bottom: overlap + space.s });
