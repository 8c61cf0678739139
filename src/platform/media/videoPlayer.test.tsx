/*
 * Renders the phone player against mock native parts and checks what it does with its `player`.
 * The video view draws nothing, so the tests take its props and call them as native code would, or
 * emit events on the player. The tests about pausing share `toState`, `enterFullScreen` and
 * `player`, which are set anew with every render, so their step functions read them only when they
 * run.
 */
import { act, render, type RenderResult } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { VideoView, type VideoPlayer as Player } from 'expo-video';
import { AppState, Platform, type AppStateStatus } from 'react-native';

import { VideoPlayer } from './videoPlayer';

/** The package's own mock players, which start every new video at 0. */
jest.mock('expo-video', () => ({ ...jest.requireActual('expo-video'), VideoView: () => null }));

// The two values must differ, or the full-screen test couldn't tell entering from leaving.
jest.mock('expo-screen-orientation', () => ({
  lockAsync: jest.fn(async () => {}),
  OrientationLock: { DEFAULT: 0, PORTRAIT_UP: 3 },
}));

const FILM = { address: 'https://example.com/film.mp4' };

/**
 * Ask again after a change of address: the component then creates another player, and the earlier
 * one tells nothing about it.
 */
const playerOf = (view: RenderResult): Player => view.UNSAFE_getByType(VideoView).props.player;

// Empties the call lists, also that of the shared `onStopped`, but keeps implementations such as
// that of `lockAsync`.
beforeEach(() => jest.clearAllMocks());

test('shows the cover until the first frame of the video is visible', () => {
  const onError = jest.fn();
  const film = { address: 'https://example.com/film.mp4', cover: 'https://example.com/cover.jpg', onError };
  const view = render(<VideoPlayer playing {...film} />);
  const player = playerOf(view);
  expect(player.playing).toBe(true);
  expect(view.UNSAFE_queryByType(Image)).not.toBeNull();
  // No frame is ever drawn here, so the handler is called by hand. `act` applies the state change
  // before the next line looks for the cover.
  act(() => view.UNSAFE_getByType(VideoView).props.onFirstFrameRender());
  expect(view.UNSAFE_queryByType(Image)).toBeNull();
  view.rerender(<VideoPlayer playing={false} {...film} />);
  expect(player.playing).toBe(false);
  act(() => player.emit('statusChange', { status: 'error' }));
  expect(onError).toHaveBeenCalledTimes(1);
});

test('continues a video at the same position when its outdated address is replaced', () => {
  const view = render(<VideoPlayer playing muted loop {...FILM} />);
  // `startAt` is read only when a player is created, so 42 counts here because the address changes
  // too.
  view.rerender(<VideoPlayer playing muted loop address="https://example.com/moved.mp4" startAt={42} />);
  expect(playerOf(view)).toMatchObject({
    source: { uri: 'https://example.com/moved.mp4' },
    currentTime: 42,
    playing: true,
    muted: true,
    loop: true,
  });
});

test('lets an iPhone rotate only while a video is in full screen', () => {
  const view = render(<VideoPlayer playing {...FILM} />);
  const { onFullscreenEnter, onFullscreenExit } = view.UNSAFE_getByType(VideoView).props;
  const turns = (way: OrientationLock) => (Platform.OS === 'ios' ? [[way]] : []);
  onFullscreenEnter();
  expect(jest.mocked(lockAsync).mock.calls).toEqual(turns(OrientationLock.DEFAULT));
  // Otherwise the call from entering would still be listed, and leaving would show two calls
  // instead of one.
  jest.mocked(lockAsync).mockClear();
  onFullscreenExit();
  expect(jest.mocked(lockAsync).mock.calls).toEqual(turns(OrientationLock.PORTRAIT_UP));
});

describe('video that pauses by itself', () => {
  let toState = (_state: AppStateStatus) => {};
  let enterFullScreen = () => {};
  const onStopped = jest.fn();
  let player: Player;

  beforeEach(() => {
    // Comes before the render, so that timers started by it follow `advanceTimersByTime`.
    jest.useFakeTimers();
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_type, listener) => {
      // Sets `currentState` before telling the listener, so both sources agree. Only the listener
      // added last is reached.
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
    // The status changes first, so the pause falls into loading. No `statusChange` event is
    // emitted.
    Object.assign(player, { status: 'loading' });
    stop();
  };
  const wait = () => jest.advanceTimersByTime(60_000);

  // The pause may come after leaving, just before it, or a minute earlier if the video was
  // loading.
  test.each([
    ['after using another app', [leave, stop, wait]],
    ['after a phone call', [stop, leave, wait]],
    ['after leaving while it was loading', [stall, wait, leave, wait]],
  ])('continues the video when the user returns to the app: %s', (_what, steps) => {
    for (const step of steps) step();
    expect(player.playing).toBe(false);
    toState('active');
    wait();
    // The last `wait` gives a delayed report time to show up.
    expect([player.playing, onStopped.mock.calls.length]).toEqual([true, 0]);
  });

  test('reports that the phone has paused the video, for example because of unplugged earphones', () => {
    stop();
    wait();
    expect(onStopped).toHaveBeenCalledTimes(1);
    leave();
    toState('active');
    expect(player.playing).toBe(false);
  });

  test("doesn't resume a video that the user has paused in Android's full screen", () => {
    jest.replaceProperty(Platform, 'OS', 'android');
    // Leaving and then pausing resumes the video in the first case above; here full screen makes
    // the difference.
    enterFullScreen();
    leave();
    stop();
    toState('active');
    expect(player.playing).toBe(false);
  });

  test('reports no interruption if the video continues at once', () => {
    stop();
    player.play();
    wait();
    expect(onStopped).not.toHaveBeenCalled();
  });
});
