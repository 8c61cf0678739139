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
  useScreenSize: () => ({ width: 390, height: 844 }),
}));

const LYING = { width: 1920, height: 1080 };
const UPRIGHT = { width: 1080, height: 1920 };
const SQUARE = { width: 800, height: 800 };

test.each([
  ['an upright film, which phones store lying down, fills', { stored: LYING, cover: UPRIGHT, seen: UPRIGHT }, 'cover'],
  ['a lying film with a cover cut upright is seen whole on', { stored: LYING, cover: UPRIGHT, seen: LYING }, 'contain'],
  ['a lying film is seen whole on', { stored: LYING, cover: LYING, seen: LYING }, 'contain'],
  ['a lying film with a square cover is seen whole on', { stored: LYING, cover: SQUARE, seen: LYING }, 'contain'],
])('%s the screen', async (_what, { stored, cover, seen }, fit) => {
  let tell = (_picture: Awaited<ReturnType<typeof createVideoThumbnail>>) => {};
  jest.mocked(createVideoThumbnail).mockReturnValue(new Promise((resolve) => (tell = resolve)));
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
  await act(async () => tell({ path: '/cache/frame.jpg', size: 1, mime: 'image/jpeg', ...seen }));
  expect(shownFit()).toBe(fit);
});
