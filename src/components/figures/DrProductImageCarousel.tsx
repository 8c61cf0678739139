import { readTexts } from '../../api/core/fields';
import { Picture } from '../base/Picture';
import { space } from '../tokens';
import { Carousel } from './Carousel';

interface Props {
  /** Image addresses from the server. Entries that aren't text are ignored. */
  uris: string[] | null | undefined;
  width: number;
  height: number;
  /** Shown if `uris` has no usable address. */
  fallbackUri?: string;
  showDots?: boolean;
  /**
   * Height of the part of the images that the page below covers. The dots are drawn above this part, on a dark
   * background.
   */
  overlap?: number;
  /** Accessibility label of the images. Leave it out if they are part of a button, which has its own label. */
  label?: string;
}

/** Shows the images of a product. The user swipes from one to the next. */
export function DrProductImageCarousel({ uris, width, height, fallbackUri, showDots = true, overlap, label }: Props) {
  const pictures = readTexts(uris);
  const size = { width, height };
  if (pictures.length < 2) return <Picture uri={pictures[0] ?? fallbackUri} isProduct style={size} />;
  return (
    <Carousel
      label={label}
      width={width}
      dots={{ ...(overlap ? onShade(overlap) : SMALL), place: showDots ? 'on' : 'none' }}
    >
      {pictures.map((uri, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
        <Picture key={index} uri={uri} isProduct style={size} />
      ))}
    </Carousel>
  );
}

const SMALL = { active: [14, 6], other: [6, 6] } as const;
const onShade = (overlap: number) => ({ ...SMALL, hasDarkBackground: true, bottom: overlap + space.s });
