// Don't remove expo-audio without testing the map on Android. expo-gaode-map 2.2.34 doesn't register the types that its
// functions return: the map only starts because expo-audio has registered them before.
import { createAudioPlayer, setAudioModeAsync, type AudioMode, type AudioPlayer } from 'expo-audio';
import { Platform } from 'react-native';

import { upgradeToHttps } from '../storage/upgradeToHttps';
import { isVideoAudible } from './keepVideoPlaying';

/** What happens to a sound. `begun` may be reported more than once. */
export type PlaybackEvent = 'begun' | 'over' | 'failed';
export type PlaybackListener = (now: PlaybackEvent) => void;

/** Voice messages are played even if the phone is muted. */
const VOICE_MODE: Partial<AudioMode> = { playsInSilentMode: true };
/** Short sounds are silent on a muted phone, and don't stop the music of other apps. */
const SHORT_SOUND_MODE: Partial<AudioMode> = { playsInSilentMode: false, interruptionMode: 'mixWithOthers' };

/** The current audio mode. Android starts with the mode for voice messages. */
let mode = VOICE_MODE;

/**
 * Sets the audio mode. On iPhones, videos change it, so it is set every time. On Android, it is only set if it differs:
 * up to Android 10, setting it during a phone call would switch the call to the loudspeaker.
 */
async function setMode(newMode: Partial<AudioMode>): Promise<void> {
  if (Platform.OS === 'android' && mode === newMode) return;
  // On Android, `interruptionMode` keeps its last value. Reset it, because short sounds let other apps play at the same
  // time, but voice messages must not.
  await setAudioModeAsync(Platform.OS === 'android' ? { interruptionMode: 'doNotMix', ...newMode } : newMode);
  mode = newMode;
}

let player: AudioPlayer | undefined;
/** The listener of the sound that was requested last. That sound may not have started yet. */
let latestListener: PlaybackListener | undefined;
/** The listener of the sound that is playing now. Undefined while the next sound is being prepared. */
let activeListener: PlaybackListener | undefined;

/**
 * Plays a URL, a local file or a packaged sound (a number) instead of the previous sound. A packaged sound isn't played
 * while a video with sound is running.
 */
export async function play(source: string | number, onChange: PlaybackListener): Promise<void> {
  const isShort = typeof source === 'number';
  if (isShort && isVideoAudible()) return;
  latestListener = onChange;
  // The previous sound may end right now. Its events must not reach its listener any more.
  activeListener = undefined;
  await setMode(isShort ? SHORT_SOUND_MODE : VOICE_MODE);
  if (latestListener !== onChange) return;
  activeListener = onChange;
  const url = isShort ? source : upgradeToHttps(source);
  if (player) {
    // Pause the previous sound first. Otherwise, Android would start the next sound by itself, even on a muted phone.
    player.pause();
    player.replace(url);
  } else {
    // Keep the audio session active on iPhones: otherwise, they turn the app's audio off soon after each sound, even if
    // another one has started since. Not on Android, where this would silence other apps for good.
    player = createAudioPlayer(url, { keepAudioSessionActive: Platform.OS === 'ios' });
    player.addListener('playbackStatusUpdate', ({ playing, isLoaded, didJustFinish, error }) => {
      if (error) activeListener?.('failed');
      else if (didJustFinish) activeListener?.('over');
      else if (playing && isLoaded) activeListener?.('begun');
    });
  }
  player.play();
}

export function stopPlaying(): void {
  latestListener = activeListener = undefined;
  player?.pause();
}
