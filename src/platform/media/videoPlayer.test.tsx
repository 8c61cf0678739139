import { act, render, type RenderResult } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { VideoView, type VideoPlayer as Player } from 'expo-video';
import { AppState, Platform, type AppStateStatus } from 'react-native';

import { VideoPlayer } from './videoPlayer';

/** The package's own mock players, which start every new video at 0. */
jest.mock('expo-video', () => ({ ...jest.requireActual('expo-video'), VideoView: () => null }));

jest.mock('expo-screen-orientation', () => ({
  lockAsync: jest.fn(async () => {}),
  OrientationLock: { DEFAULT: 0, PORTRAIT_UP: 3 },
}));

const FILM = { address: 'https://example.com/film.mp4' };

const playerOf = (view: RenderResult): Player => view.UNSAFE_getByType(VideoView).props.player;

beforeEach(() => jest.clearAllMocks());

test('a phone plays and pauses as it is told, shows the cover until the film is there, and says when it fails', () => {
  const onError = jest.fn();
  const film = { address: 'https://example.com/film.mp4', cover: 'https://example.com/cover.jpg', onError };
  const view = render(<VideoPlayer playing {...film} />);
  const player = playerOf(view);
  expect(player.playing).toBe(true);
  expect(view.UNSAFE_queryByType(Image)).not.toBeNull();
  act(() => view.UNSAFE_getByType(VideoView).props.onFirstFrameRender());
  expect(view.UNSAFE_queryByType(Image)).toBeNull();
  view.rerender(<VideoPlayer playing={false} {...film} />);
  expect(player.playing).toBe(false);
  act(() => player.emit('statusChange', { status: 'error' }));
  expect(onError).toHaveBeenCalledTimes(1);
});

test('a film that lies elsewhere by now goes on there from where it was', () => {
  const view = render(<VideoPlayer playing muted loop {...FILM} />);
  view.rerender(<VideoPlayer playing muted loop address="https://example.com/moved.mp4" startAt={42} />);
  expect(playerOf(view)).toMatchObject({
    source: { uri: 'https://example.com/moved.mp4' },
    currentTime: 42,
    playing: true,
    muted: true,
    loop: true,
  });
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
  let player: Player;

  beforeEach(() => {
    jest.useFakeTimers();
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
      toState = (state) => {
        AppState.currentState = state;
        listener(state);
      };
      return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
    });
    const view = render(<VideoPlayer playing onInterrupted={onStopped} {...FILM} />);
    player = playerOf(view);
    ({ onFullscreenEnter: enterFullScreen } = view.UNSAFE_getByType(VideoView).props);
    jest.advanceTimersByTime(60_000);
  });
  afterEach(() => jest.useRealTimers());

  const leave = () => toState('background');
  const stop = () => player.pause();
  const stall = () => {
    Object.assign(player, { status: 'loading' });
    stop();
  };
  const wait = () => jest.advanceTimersByTime(60_000);

  test.each([
    ['with another app', [leave, stop, wait]],
    ['with a call that rings first', [stop, leave, wait]],
    ['while it loads', [stall, wait, leave, wait]],
  ])('%s goes on when people are back', (_what, steps) => {
    for (const step of steps) step();
    expect(player.playing).toBe(false);
    toState('active');
    wait();
    expect([player.playing, onStopped.mock.calls.length]).toEqual([true, 0]);
  });

  test('under people’s eyes is told, and stays as it is when they come back later', () => {
    stop();
    wait();
    expect(onStopped).toHaveBeenCalledTimes(1);
    leave();
    toState('active');
    expect(player.playing).toBe(false);
  });

  test('in Android’s full screen, which lies over the app, stays as it is', () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    enterFullScreen();
    leave();
    stop();
    toState('active');
    expect(player.playing).toBe(false);
  });

  test('and begins anew at once is none that has stopped', () => {
    stop();
    player.play();
    wait();
    expect(onStopped).not.toHaveBeenCalled();
  });
});
