/*
 * Checks that a film fills the screen only when little of it is cut off, with sizes reported by
 * the mocked player and cover image.
 */
import { act, render } from '@testing-library/react-native';

import { ImageFile } from '../../../components/base/ImageFile';
import { VideoPlayer } from '../../../platform/media/videoPlayer';
import { Film } from './Film';

jest.mock('../../../platform/media/videoPlayer', () => ({ VideoPlayer: () => null }));
jest.mock('../../../components/base/ImageFile', () => ({ ImageFile: () => null }));
// The fixed size makes the results predictable, and the module's other exports stay real.
jest.mock('../../../hooks/useScreenSize', () => ({
  ...jest.requireActual<object>('../../../hooks/useScreenSize'),
  useScreenSize: () => ({ width: 390, height: 844 }),
}));

const LYING = { width: 1920, height: 1080 };
const UPRIGHT = { width: 1080, height: 1920 };

// On 390 × 844, the upright size gives a ratio of about 1.22, so 18% is cut, below the limit of
// 20%. The lying size would lose about 74%.
test.each([
  ['an upright film, which phones store lying down, fills', LYING, UPRIGHT, 'cover'],
  ['a lying film is seen whole on', LYING, LYING, 'contain'],
  ['a lying film with a square cover is seen whole on', LYING, { width: 800, height: 800 }, 'contain'],
])('%s the screen', (_what, film, cover, fit) => {
  const view = render(
    <Film
      isCurrent
      hasPlayer
      video={{ id: '7', video_url: 'https://cdn/film.mp4', cover: 'https://cdn/cover.jpg' }}
      paused={false}
      onPause={() => {}}
      readDetail={async () => undefined}
    />,
  );
  act(() => view.UNSAFE_getByType(VideoPlayer).props.onSize!(film));
  act(() => view.UNSAFE_getByType(ImageFile).props.onLoad(cover));
  // The player is looked up again because both size reports can change `fit`.
  expect(view.UNSAFE_getByType(VideoPlayer).props.fit).toBe(fit);
});
