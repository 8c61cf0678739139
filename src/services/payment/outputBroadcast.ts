import { storage } from '../../platform/storage/storage';

/** How payments are announced on the phone itself. */
export interface OutputBroadcastSettings {
  broadcast_mode: string;
  repeat_count: number;
}

export const OUTPUT_BROADCAST_STORAGE_KEY = '@payment_output_broadcast';
export const BLUETOOTH_STORAGE_KEY = '@payment_bluetooth_device';

export const isMode = (value: unknown): value is string =>
  typeof value === 'string' && ['full', 'success_only', 'mute'].includes(value);

export const isRepeatCount = (value: unknown): value is number => typeof value === 'number' && value >= 1 && value <= 3;

const readStored = async (key: string): Promise<Record<string, unknown>> => {
  try {
    const stored: unknown = JSON.parse((await storage.getItem(key)) || '{}');
    return typeof stored === 'object' && stored !== null ? (stored as Record<string, unknown>) : {};
  } catch {
    return {};
  }
};

export async function getOutputBroadcastSettings(): Promise<OutputBroadcastSettings> {
  const { broadcast_mode, repeat_count } = await readStored(OUTPUT_BROADCAST_STORAGE_KEY);
  return isMode(broadcast_mode) && isRepeatCount(repeat_count)
    ? { broadcast_mode, repeat_count }
    : { broadcast_mode: 'full', repeat_count: 1 };
}

export const setOutputBroadcastSettings = ({ broadcast_mode, repeat_count }: OutputBroadcastSettings): Promise<void> =>
  storage.setItem(OUTPUT_BROADCAST_STORAGE_KEY, JSON.stringify({ broadcast_mode, repeat_count }));

/** The speaker that the phone was paired with to announce payments. */
export async function getSavedBluetoothDevice(): Promise<{ id: string } | null> {
  const device = await readStored(BLUETOOTH_STORAGE_KEY);
  return device.id ? (device as { id: string }) : null;
}

/** The three below have no caller until a build brings the phone's own link to a speaker. */
let bluetoothConnected = false;

export const isBluetoothConnected = (): boolean => bluetoothConnected;

export const setBluetoothConnected = (connected: boolean): void => {
  bluetoothConnected = connected;
};

export const getBluetoothReadyForBroadcast = async (): Promise<boolean> =>
  bluetoothConnected && (await getSavedBluetoothDevice()) !== null;
