import { act, render } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { VideoView } from 'expo-video';

import { VideoPlayer } from './videoPlayer';

/** The phone's own player, as far as ours knows it. */
const mockPhone = {
  play: jest.fn(),
  pause: jest.fn(),
  listeners: new Map<string, (event: object) => void>(),
  addListener: (name: string, listener: (event: object) => void) => {
    mockPhone.listeners.set(name, listener);
    return { remove: () => mockPhone.listeners.delete(name) };
  },
};
jest.mock('expo-video', () => ({ useVideoPlayer: () => mockPhone, VideoView: () => null }));

test('a phone plays and pauses as it is told, shows the cover until the film is there, and says when it fails', () => {
  const onError = jest.fn();
  const film = { address: 'https://example.com/film.mp4', cover: 'https://example.com/cover.jpg', onError };
  const view = render(<VideoPlayer playing {...film} />);
  expect(mockPhone.play).toHaveBeenCalledTimes(1);
  expect(view.UNSAFE_queryByType(Image)).not.toBeNull();
  act(() => view.UNSAFE_getByType(VideoView).props.onFirstFrameRender());
  expect(view.UNSAFE_queryByType(Image)).toBeNull();
  view.rerender(<VideoPlayer playing={false} {...film} />);
  expect(mockPhone.pause).toHaveBeenCalledTimes(1);
  act(() => mockPhone.listeners.get('statusChange')!({ status: 'error' }));
  expect(onError).toHaveBeenCalledTimes(1);
});
