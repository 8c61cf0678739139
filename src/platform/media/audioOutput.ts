import { requireOptionalNativeModule } from 'expo';

interface AudioOutput {
  getAudioDevices: () => Promise<string[]>;
  /** Fails when the device isn't there. */
  setAudioDevice: (name: string) => Promise<void>;
}

const output = requireOptionalNativeModule<AudioOutput>('RNSwitchAudioOutput');

/** The names of the devices that the phone's sound can come out of; none where the phone doesn't tell. */
export const getAudioDevices = async (): Promise<string[]> => (await output?.getAudioDevices()) ?? [];

export async function setAudioDevice(name: string): Promise<void> {
  if (!output) throw new Error('此设备不支持切换播放设备');
  await output.setAudioDevice(name);
}
