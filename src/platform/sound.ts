import {
  AudioModule,
  createAudioPlayer,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
  type AudioPlayer,
} from 'expo-audio';

/**
 * The app's one player and one recorder. Only one thing plays at a time, and a short sound never talks over a voice
 * message that is played or recorded.
 */

let player: AudioPlayer | undefined;
/** Hears the end of what plays; set while a voice message does. */
let voiceEnded: (() => void) | undefined;
/** From the moment in which it is asked for: whoever stops it at once still stops it. */
let recording: Promise<InstanceType<typeof AudioModule.AudioRecorder>> | undefined;

function play(source: string | number): void {
  if (player) {
    player.replace(source);
  } else {
    player = createAudioPlayer(source);
    player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
      if (didJustFinish || error) endVoice();
    });
  }
  player.play();
}

function endVoice(): void {
  const ended = voiceEnded;
  voiceEnded = undefined;
  ended?.();
}

/** `source` is a packaged sound. */
export function playShortSound(source: number): void {
  if (!voiceEnded && !recording) play(source);
}

/** Plays a file or an address; `onEnd` is told when it is over, also because something else took its place. */
export async function playVoice(address: string, onEnd: () => void): Promise<void> {
  stopVoice();
  await setAudioModeAsync({ playsInSilentMode: true, allowsRecording: false });
  voiceEnded = onEnd;
  play(address);
}

export function stopVoice(): void {
  if (!voiceEnded) return;
  player?.pause();
  endVoice();
}

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export async function askForMicrophone(): Promise<'granted' | 'denied' | 'blocked'> {
  const known = await getRecordingPermissionsAsync();
  if (known.granted) return 'granted';
  if (!known.canAskAgain) return 'blocked';
  return (await requestRecordingPermissionsAsync()).granted ? 'granted' : 'denied';
}

const VOICE = { ...RecordingPresets.HIGH_QUALITY!, numberOfChannels: 1, bitRate: 64_000, web: { bitsPerSecond: 64_000 } };

async function begin(): Promise<InstanceType<typeof AudioModule.AudioRecorder>> {
  await setAudioModeAsync({ playsInSilentMode: true, allowsRecording: true });
  const recorder = new AudioModule.AudioRecorder(VOICE);
  await recorder.prepareToRecordAsync();
  recorder.record();
  return recorder;
}

export async function startRecording(): Promise<void> {
  stopVoice();
  recording = begin();
  try {
    await recording;
  } catch (error) {
    recording = undefined;
    throw error;
  }
}

/** Where the recording lies. */
export async function stopRecording(): Promise<string | undefined> {
  try {
    const recorder = await recording;
    await recorder?.stop();
    return recorder?.uri ?? undefined;
  } finally {
    recording = undefined;
    await setAudioModeAsync({ allowsRecording: false });
  }
}
