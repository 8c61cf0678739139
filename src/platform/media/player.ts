import { createAudioPlayer, setAudioModeAsync, type AudioPlayer } from 'expo-audio';

let player: AudioPlayer | undefined;
let ended: () => void = () => {};

/** Plays an address, a file or a packaged sound in place of what played before. */
export async function play(source: string | number, onEnd: () => void): Promise<void> {
  ended = onEnd;
  // Heard also while the phone's switch is on silent.
  await setAudioModeAsync({ playsInSilentMode: typeof source === 'string' });
  if (ended !== onEnd) return;
  if (player) {
    player.replace(source);
  } else {
    player = createAudioPlayer(source);
    player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
      if (didJustFinish || error) ended();
    });
  }
  player.play();
}

export function pause(): void {
  ended = () => {};
  player?.pause();
}
