import { act, render } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { VideoView } from 'expo-video';
import { AppState, Platform, type AppStateStatus } from 'react-native';

import { VideoPlayer } from './videoPlayer';

/** The phone's own player, as far as ours knows it. */
const mockPhone = {
  playing: false,
  status: 'readyToPlay',
  play: jest.fn((): void => mockPhone.turn(true)),
  pause: jest.fn((): void => mockPhone.turn(false)),
  turn(isPlaying: boolean): void {
    if (mockPhone.playing === isPlaying) return;
    mockPhone.playing = isPlaying;
    mockPhone.listeners.get('playingChange')?.({ isPlaying });
  },
  listeners: new Map<string, (event: object) => void>(),
  addListener: (name: string, listener: (event: object) => void) => {
    mockPhone.listeners.set(name, listener);
    return { remove: () => mockPhone.listeners.delete(name) };
  },
};
jest.mock('expo-video', () => ({ useVideoPlayer: () => mockPhone, VideoView: () => null }));

jest.mock('expo-screen-orientation', () => ({
  lockAsync: jest.fn(async () => {}),
  OrientationLock: { DEFAULT: 0, PORTRAIT_UP: 3 },
}));

const FILM = { address: 'https://example.com/film.mp4' };

beforeEach(() => {
  jest.clearAllMocks();
  Object.assign(mockPhone, { playing: false, status: 'readyToPlay' });
});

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

test('an iPhone turns with its film for as long as that is in full screen; Android has a page of its own for it', () => {
  const view = render(<VideoPlayer playing {...FILM} />);
  const { onFullscreenEnter, onFullscreenExit } = view.UNSAFE_getByType(VideoView).props;
  const turns = (way: OrientationLock) => (Platform.OS === 'ios' ? [[way]] : []);
  onFullscreenEnter();
  expect(jest.mocked(lockAsync).mock.calls).toEqual(turns(OrientationLock.DEFAULT));
  jest.mocked(lockAsync).mockClear();
  onFullscreenExit();
  expect(jest.mocked(lockAsync).mock.calls).toEqual(turns(OrientationLock.PORTRAIT_UP));
});

describe('a film that stops by itself', () => {
  let toState = (_state: AppStateStatus) => {};
  let enterFullScreen = () => {};
  const onStopped = jest.fn();

  beforeEach(() => {
    jest.useFakeTimers();
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
      toState = (state) => {
        AppState.currentState = state;
        listener(state);
      };
      return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
    });
    const view = render(<VideoPlayer playing onStopped={onStopped} {...FILM} />);
    ({ onFullscreenEnter: enterFullScreen } = view.UNSAFE_getByType(VideoView).props);
    jest.advanceTimersByTime(60_000);
  });
  afterEach(() => jest.useRealTimers());

  const leave = () => toState('background');
  const stop = () => mockPhone.turn(false);
  const stall = () => {
    mockPhone.status = 'loading';
    stop();
  };
  const wait = () => jest.advanceTimersByTime(60_000);

  test.each([
    ['with another app', [leave, stop, wait]],
    ['with a call that rings first', [stop, leave, wait]],
    ['while it loads', [stall, wait, leave, wait]],
  ])('%s goes on when people are back', (_what, steps) => {
    for (const step of steps) step();
    expect(mockPhone.playing).toBe(false);
    toState('active');
    wait();
    expect([mockPhone.playing, onStopped.mock.calls.length]).toEqual([true, 0]);
  });

  test('under people’s eyes is told, and stays as it is when they come back later', () => {
    stop();
    wait();
    expect(onStopped).toHaveBeenCalledTimes(1);
    leave();
    toState('active');
    expect(mockPhone.playing).toBe(false);
  });

  test('in Android’s full screen, which lies over the app, stays as it is', () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    enterFullScreen();
    leave();
    stop();
    toState('active');
    expect(mockPhone.playing).toBe(false);
  });

  test('and begins anew at once is none that has stopped', () => {
    stop();
    mockPhone.turn(true);
    wait();
    expect(onStopped).not.toHaveBeenCalled();
  });
});
