/*
 * Checks how VideoPage chooses between filling the screen and showing the whole video when the
 * stored size, the cover and a real frame may disagree. Each case reports the first two sizes
 * through the props of mocked components, then delivers the thumbnail, and reads the `fit` prop
 * after each stage.
 */
import { act, render } from '@testing-library/react-native';
import { createVideoThumbnail } from 'react-native-compressor';

import { BaseImage } from '../../../components/base/BaseImage';
import { VideoPlayer } from '../../../platform/media/videoPlayer';
import { VideoPage } from './VideoPage';

jest.mock('react-native-compressor', () => ({ createVideoThumbnail: jest.fn() }));
jest.mock('../../../platform/media/videoPlayer', () => ({ VideoPlayer: () => null }));
jest.mock('../../../components/base/BaseImage', () => ({ BaseImage: () => null }));
jest.mock('../../../hooks/useScreenSize', () => ({
  ...jest.requireActual<object>('../../../hooks/useScreenSize'),
  // With this screen, a 1080x1920 video would lose about 18% when filling it, just under the
  // page's limit of 0.2. A 1920x1080 one would lose about 74%, so it has to be contained.
  useScreenSize: () => ({ width: 390, height: 844 }),
}));

const LANDSCAPE = { width: 1920, height: 1080 };
const PORTRAIT = { width: 1080, height: 1920 };
const SQUARE = { width: 800, height: 800 };

test.each([
  [
    'a portrait video that the phone has stored sideways',
    { stored: LANDSCAPE, cover: PORTRAIT, seen: PORTRAIT },
    'cover',
  ],
  ['a landscape video with a portrait cover', { stored: LANDSCAPE, cover: PORTRAIT, seen: LANDSCAPE }, 'contain'],
  ['a landscape video', { stored: LANDSCAPE, cover: LANDSCAPE, seen: LANDSCAPE }, 'contain'],
  ['a landscape video with a square cover', { stored: LANDSCAPE, cover: SQUARE, seen: LANDSCAPE }, 'contain'],
])('fills the screen only with portrait videos: %s', async (_what, { stored, cover, seen }, fit) => {
  // The promise executor runs at once, so this already holds the real `resolve` before the page
  // renders. The test thereby decides when the thumbnail arrives.
  let finishThumbnail = (_picture: Awaited<ReturnType<typeof createVideoThumbnail>>) => {};
  jest.mocked(createVideoThumbnail).mockReturnValue(new Promise((resolve) => (finishThumbnail = resolve)));
  const view = render(
    <VideoPage
      isCurrent
      hasPlayer
      video={{ id: '7', video_url: 'https://cdn/film.mp4', cover: 'https://cdn/cover.jpg' }}
      paused={false}
      onPause={() => {}}
      loadDetail={async () => undefined}
    />,
  );
  const shownFit = () => view.UNSAFE_getByType(VideoPlayer).props.fit;
  act(() => view.UNSAFE_getByType(VideoPlayer).props.onSize!(stored));
  act(() => view.UNSAFE_getByType(BaseImage).props.onLoad(cover));
  expect(shownFit()).toBe('contain');
  await act(async () => finishThumbnail({ path: '/cache/frame.jpg', size: 1, mime: 'image/jpeg', ...seen }));
  expect(shownFit()).toBe(fit);
});
