import { record, type Recording } from './microphone';
import { play, stopPlaying, type PlaybackListener } from './player';

/**
 * Plays and records sounds. Only one sound plays at a time. A short sound never interrupts a voice message that is
 * being played or recorded.
 */

/** The listener of the current voice message. Set as soon as the message is requested, before it has loaded. */
let voiceListener: PlaybackListener | undefined;
/**
 * Set as soon as the recording is requested, so that `stopRecording` also works while the microphone is still starting.
 */
let recording: Promise<Recording> | undefined;

/** Plays a packaged sound, unless a voice message is being played or recorded. */
export async function playShortSound(source: number): Promise<void> {
  if (!voiceListener && !recording) await play(source, () => {});
}

/**
 * Loads and plays a voice message, unless it is stopped while it loads. Reports `over` when the message ends, is
 * stopped, or is replaced by another one.
 */
export async function playVoice(loadAddress: () => Promise<string | null>, onChange: PlaybackListener): Promise<void> {
  stopVoice();
  const listener: PlaybackListener = (now) => {
    if (voiceListener !== listener) return;
    if (now !== 'begun') voiceListener = undefined;
    onChange(now);
  };
  voiceListener = listener;
  try {
    const address = await loadAddress();
    if (!address) listener('failed');
    else if (voiceListener === listener) await play(address, listener);
  } catch {
    listener('failed');
  }
}

export function stopVoice(): void {
  if (!voiceListener) return;
  stopPlaying();
  voiceListener('over');
}

/** Starts a recording. Doesn't ask for the permission: call `requestMicrophonePermission` before. */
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

export async function stopRecording(): Promise<string | undefined> {
  try {
    return await (await recording)?.stop();
  } finally {
    recording = undefined;
  }
}
