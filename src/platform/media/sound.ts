import { record, type Recording } from './microphone';
import { pause, play, type Hear } from './player';

/**
 * What the app lets be heard, and hears. Only one thing plays at a time, and a short sound never talks over a voice
 * message that is played or recorded.
 */

/** Hears what becomes of a voice message; set from the moment in which it is asked for. */
let hearVoice: Hear | undefined;
/** From the moment in which it is asked for: whoever stops it at once still stops it. */
let recording: Promise<Recording> | undefined;

/** `source` is a packaged sound. */
export async function playShortSound(source: number): Promise<void> {
  if (!hearVoice && !recording) await play(source, () => {});
}

/**
 * Plays the file or address that `find` yields, unless it has been stopped by then. It is also over when something else
 * takes its place.
 */
export async function playVoice(find: () => Promise<string | null>, onChange: Hear): Promise<void> {
  stopVoice();
  const hear: Hear = (now) => {
    if (hearVoice !== hear) return;
    if (now !== 'begun') hearVoice = undefined;
    onChange(now);
  };
  hearVoice = hear;
  try {
    const address = await find();
    if (!address) hear('failed');
    else if (hearVoice === hear) await play(address, hear);
  } catch {
    hear('failed');
  }
}

export function stopVoice(): void {
  if (!hearVoice) return;
  pause();
  hearVoice('over');
}

/** Asks for nothing: see `askForMicrophone`. */
export async function startRecording(): Promise<Recording> {
  stopVoice();
  recording = record();
  try {
    return await recording;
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
