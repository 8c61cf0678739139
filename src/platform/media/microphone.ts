import {
  AudioModule,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import { Platform } from 'react-native';

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type MicrophonePermission = 'granted' | 'denied' | 'blocked';

export async function askForMicrophone(): Promise<MicrophonePermission> {
  const known = await getRecordingPermissionsAsync();
  if (known.granted) return 'granted';
  if (!known.canAskAgain) return 'blocked';
  return (await requestRecordingPermissionsAsync()).granted ? 'granted' : 'denied';
}

export interface Recording {
  /** Yields where the recording lies. */
  stop: () => Promise<string | undefined>;
}

const { ios, android, ...common } = RecordingPresets.HIGH_QUALITY!;

/** In one piece, as the phone's recorder takes them. */
const VOICE = { ...common, ...Platform.select<object>({ ios, android }), numberOfChannels: 1, bitRate: 64_000 };

export async function record(): Promise<Recording> {
  await setAudioModeAsync({ playsInSilentMode: true, allowsRecording: true });
  // All at once: iOS refuses a recorder without a sample rate.
  const recorder = new AudioModule.AudioRecorder(VOICE);
  await recorder.prepareToRecordAsync();
  recorder.record();
  return {
    async stop() {
      try {
        await recorder.stop();
        return recorder.uri ?? undefined;
      } finally {
        // Otherwise iOS goes on playing through the earpiece.
        await setAudioModeAsync({ allowsRecording: false });
      }
    },
  };
}
