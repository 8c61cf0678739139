import type { VideoPlayer } from 'expo-video';
import { AppState, Platform } from 'react-native';

import { isAppInForeground } from '../device/foreground';

/**
 * A pause counts as an interruption only after this time. Shorter pauses are normal: a looping video starts again, or a
 * phone call is about to cover the app.
 */
const STOP_CHECK_DELAY_MS = 1000;

const activeVideos = new Set<VideoPlayer>();

/** Whether a video is playing with sound. No other sound may start then, because phones would pause the video. */
export const isVideoAudible = (): boolean => [...activeVideos].some((video) => video.playing && !video.muted);

/**
 * Plays a video until the returned function is called. If the phone pauses it because the user opens another app, takes
 * a call or locks the screen, it continues when they return.
 *
 * `onInterrupted` is called if the video stops while the app is visible, for example because earphones were unplugged,
 * or because the user has paused it with the player's controls. It then doesn't continue by itself.
 */
export function keepVideoPlaying(
  video: VideoPlayer,
  onInterrupted: () => void,
  isInFullScreen: () => boolean,
): () => void {
  let hasStopped = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const play = () => {
    if (isAppInForeground() && !hasStopped) video.play();
  };
  const checkSoon = () => {
    timer = setTimeout(() => {
      hasStopped = !video.playing && video.status === 'readyToPlay';
      if (hasStopped) onInterrupted();
    }, STOP_CHECK_DELAY_MS);
  };
  const subscriptions = [
    video.addListener('playingChange', ({ isPlaying }) => {
      clearTimeout(timer);
      if (isPlaying) hasStopped = false;
      else if (isAppInForeground()) checkSoon();
    }),
    // Listens to every change, not only to a return from the background: a call that only covers the app also stops the
    // video.
    AppState.addEventListener('change', () => {
      clearTimeout(timer);
      // On Android, this also runs when the user enters or leaves full screen, which covers the app. Don't start the
      // video then: it stays as the user left it, playing or paused.
      if (Platform.OS !== 'android' || !isInFullScreen()) play();
      if (isAppInForeground() && !hasStopped) checkSoon();
    }),
  ];
  activeVideos.add(video);
  play();

  return () => {
    activeVideos.delete(video);
    clearTimeout(timer);
    for (const subscription of subscriptions) subscription.remove();
  };
}
