import {
  AudioModule,
  getRecordingPermissionsAsync,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import { Platform } from 'react-native';

import { requestPermission, withCorrectCanAskAgain, type PermissionStatus } from './permission';

export const requestMicrophonePermission = (): Promise<PermissionStatus> =>
  requestPermission(
    '麦克风权限：用于录制语音消息',
    withCorrectCanAskAgain('android.permission.RECORD_AUDIO', getRecordingPermissionsAsync),
    requestRecordingPermissionsAsync,
  );

export interface Recording {
  /**
   * Resolves when the recording has ended. A browser may end it by itself, for example because the microphone was
   * unplugged.
   */
  ended?: Promise<unknown>;
  /** Stops the recording and returns its URL. */
  stop: () => Promise<string | undefined>;
}

const { ios, android, ...common } = RecordingPresets.HIGH_QUALITY!;

/** The recorder expects one flat object, but Expo's preset has separate parts for iOS and Android. */
const RECORDING_OPTIONS = {
  ...common,
  ...Platform.select<object>({ ios, android }),
  numberOfChannels: 1,
  bitRate: 64_000,
};

/** Only iPhones need a special audio mode for recording. */
const setRecordingMode = async (isOn: boolean) => {
  if (Platform.OS === 'ios') await setAudioModeAsync({ playsInSilentMode: isOn, allowsRecording: isOn });
};

export async function record(): Promise<Recording> {
  await setRecordingMode(true);
  // Pass all options here: without a sample rate, iOS refuses to create a recorder.
  const recorder = new AudioModule.AudioRecorder(RECORDING_OPTIONS);
  await recorder.prepareToRecordAsync();
  recorder.record();
  return {
    async stop() {
      try {
        await recorder.stop();
        return recorder.uri ?? undefined;
      } finally {
        // Switch the recording mode off. Otherwise, iPhones would keep playing all sounds through the earpiece.
        await setRecordingMode(false);
      }
    },
  };
}
