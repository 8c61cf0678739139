// Whoever takes expo-audio away takes the map's start on Android, too: expo-gaode-map 2.2.34 doesn't register the types
// that its functions return, and finds them only where expo-audio has done so before it.
import { createAudioPlayer, setAudioModeAsync, type AudioMode, type AudioPlayer } from 'expo-audio';
import { Platform } from 'react-native';

import { loadable } from '../storage/loadable';
import { isFilmHeard } from './keepPlaying';

/** What becomes of a sound; `begun` may be told more than once. */
export type Sounding = 'begun' | 'over' | 'failed';
export type Hear = (now: Sounding) => void;

/** Heard also while the phone is on silent. */
const VOICE: Partial<AudioMode> = { playsInSilentMode: true };
/** What other apps play goes on beside it. */
const SHORT_SOUND: Partial<AudioMode> = { playsInSilentMode: false, interruptionMode: 'mixWithOthers' };

/** Android begins with it. */
let mode = VOICE;

/**
 * Films change it on iPhones. Android keeps it, and must not be told again: up to version 10, a call that runs then goes on
 * through the loudspeaker.
 */
async function setMode(wanted: Partial<AudioMode>): Promise<void> {
  if (Platform.OS === 'android' && mode === wanted) return;
  // Once a short sound has let other apps be heard, Android would also let them talk over a voice.
  await setAudioModeAsync(Platform.OS === 'android' ? { interruptionMode: 'doNotMix', ...wanted } : wanted);
  mode = wanted;
}

let player: AudioPlayer | undefined;
/** Whoever has asked last. */
let wanted: Hear | undefined;
/** Whoever plays something now. */
let hear: Hear | undefined;

/** Plays an address, a file or a packaged sound in place of what played before; a packaged one never over a film. */
export async function play(source: string | number, onChange: Hear): Promise<void> {
  const isShort = typeof source === 'number';
  if (isShort && isFilmHeard()) return;
  wanted = onChange;
  // The one before may be ending just now.
  hear = undefined;
  await setMode(isShort ? SHORT_SOUND : VOICE);
  if (wanted !== onChange) return;
  hear = onChange;
  const found = isShort ? source : loadable(source);
  if (player) {
    // Android would begin the next one by itself, also on a silenced phone.
    player.pause();
    player.replace(found);
  } else {
    // Otherwise an iPhone turns its sound off soon after each, also for what has begun since. On Android other apps would
    // stay silent for good.
    player = createAudioPlayer(found, { keepAudioSessionActive: Platform.OS === 'ios' });
    player.addListener('playbackStatusUpdate', ({ playing, isLoaded, didJustFinish, error }) => {
      if (error) hear?.('failed');
      else if (didJustFinish) hear?.('over');
      else if (playing && isLoaded) hear?.('begun');
    });
  }
  player.play();
}

export function pause(): void {
  wanted = hear = undefined;
  player?.pause();
}
