import {
  AudioModule,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import { Platform } from 'react-native';

import { askFor, untilNow, type Permission } from './permission';

export const askForMicrophone = (): Promise<Permission> =>
  askFor(
    '麦克风权限：用于录制语音消息',
    untilNow('android.permission.RECORD_AUDIO', getRecordingPermissionsAsync),
    requestRecordingPermissionsAsync,
  );

export interface Recording {
  /** Comes when it has ended, also by itself: a browser's microphone can be pulled out. */
  ended?: Promise<unknown>;
  /** Yields where the recording lies. */
  stop: () => Promise<string | undefined>;
}

const { ios, android, ...common } = RecordingPresets.HIGH_QUALITY!;

/** In one piece, as the phone's recorder takes them. */
const VOICE = { ...common, ...Platform.select<object>({ ios, android }), numberOfChannels: 1, bitRate: 64_000 };

/** Only iPhones have a mode for it. */
const setRecording = async (isOn: boolean) => {
  if (Platform.OS === 'ios') await setAudioModeAsync({ playsInSilentMode: isOn, allowsRecording: isOn });
};

export async function record(): Promise<Recording> {
  await setRecording(true);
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
        // Otherwise they go on playing through the earpiece.
        await setRecording(false);
      }
    },
  };
}
