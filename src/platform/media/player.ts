// Whoever takes expo-audio away takes the map's start on Android, too: expo-gaode-map 2.2.34 doesn't register the types
// that its functions return, and finds them only where expo-audio has done so before it.
import { createAudioPlayer, setAudioModeAsync, type AudioPlayer } from 'expo-audio';

/** What becomes of a sound; `begun` may be told more than once. */
export type Sounding = 'begun' | 'over' | 'failed';
export type Hear = (now: Sounding) => void;

let player: AudioPlayer | undefined;
/** Whoever has asked last. */
let wanted: Hear | undefined;
/** Whoever plays something now. */
let hear: Hear | undefined;

/** Plays an address, a file or a packaged sound in place of what played before. */
export async function play(source: string | number, onChange: Hear): Promise<void> {
  wanted = onChange;
  // The one before may be ending just now.
  hear = undefined;
  // Heard also while the phone's switch is on silent.
  await setAudioModeAsync({ playsInSilentMode: typeof source === 'string' });
  if (wanted !== onChange) return;
  hear = onChange;
  if (player) {
    player.replace(source);
  } else {
    player = createAudioPlayer(source);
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
