import { record, type Recording } from './microphone';
import { pause, play } from './player';

/**
 * What the app lets be heard, and hears. Only one thing plays at a time, and a short sound never talks over a voice
 * message that is played or recorded.
 */

/** Hears the end of a voice message; set while one plays. */
let voiceEnded: (() => void) | undefined;
/** From the moment in which it is asked for: whoever stops it at once still stops it. */
let recording: Promise<Recording> | undefined;

/** `source` is a packaged sound. */
export async function playShortSound(source: number): Promise<void> {
  if (!voiceEnded && !recording) await play(source, () => {});
}

/** Plays a file or an address; `onEnd` is told when it is over, also because something else took its place. */
export async function playVoice(address: string, onEnd: () => void): Promise<void> {
  stopVoice();
  voiceEnded = onEnd;
  try {
    await play(address, endVoice);
  } catch (error) {
    voiceEnded = undefined;
    throw error;
  }
}

export function stopVoice(): void {
  if (!voiceEnded) return;
  pause();
  endVoice();
}

function endVoice(): void {
  const ended = voiceEnded;
  voiceEnded = undefined;
  ended?.();
}

/** Asks for nothing: see `askForMicrophone`. */
export async function startRecording(): Promise<void> {
  stopVoice();
  recording = record();
  try {
    await recording;
  } catch (error) {
    recording = undefined;
    throw error;
  }
}

/** Yields where the recording lies. */
export async function stopRecording(): Promise<string | undefined> {
  try {
    return await (await recording)?.stop();
  } finally {
    recording = undefined;
  }
}
