import type { VideoPlayer } from 'expo-video';
import { AppState, Platform } from 'react-native';

import { isInFront } from '../device/foreground';

/** A film that begins anew plays again by then, and whoever takes a call has left the app. */
const MOMENT_MS = 1000;

const playing = new Set<VideoPlayer>();

/** No other sound may begin then: phones would stop the film for it. */
export const isFilmHeard = (): boolean => [...playing].some((film) => film.playing && !film.muted);

/**
 * Plays a film until the returned function is called. Another app, a call or the lock screen stops it: phones leave it
 * standing then, and here it goes on when people are back. `onStopped` hears what else stops it under people's eyes, such
 * as earphones that are pulled out; so does a press on the player's own controls, and neither goes on by itself.
 */
export function keepPlaying(film: VideoPlayer, onStopped: () => void, isInFullScreen: () => boolean): () => void {
  let hasStopped = false;
  let moment: ReturnType<typeof setTimeout> | undefined;

  const play = () => {
    if (isInFront() && !hasStopped) film.play();
  };
  const lookSoon = () => {
    moment = setTimeout(() => {
      hasStopped = !film.playing && film.status === 'readyToPlay';
      if (hasStopped) onStopped();
    }, MOMENT_MS);
  };
  const subscriptions = [
    film.addListener('playingChange', ({ isPlaying }) => {
      clearTimeout(moment);
      if (isPlaying) hasStopped = false;
      else if (isInFront()) lookSoon();
    }),
    // Also a call that only covers the app takes its sound.
    AppState.addEventListener('change', () => {
      clearTimeout(moment);
      // Android's full screen lies over the app, too. The film comes back from there as people have left it.
      if (Platform.OS !== 'android' || !isInFullScreen()) play();
      if (isInFront() && !hasStopped) lookSoon();
    }),
  ];
  playing.add(film);
  play();

  return () => {
    playing.delete(film);
    clearTimeout(moment);
    for (const subscription of subscriptions) subscription.remove();
  };
}
