/*
 * Keeps the settings for announcing payments and the paired speaker in storage as JSON, and checks
 * them when they are read. Whether the speaker is connected is held only in memory, so it starts
 * as false each time the module is loaded.
 */
import { storage } from '../../platform/storage/storage';

/** How the merchant's phone announces incoming payments. */
export interface OutputBroadcastSettings {
  broadcast_mode: string;
  repeat_count: number;
}

export const OUTPUT_BROADCAST_STORAGE_KEY = '@payment_output_broadcast';
export const BLUETOOTH_STORAGE_KEY = '@payment_bluetooth_device';

export const isBroadcastMode = (value: unknown): value is string =>
  typeof value === 'string' && ['full', 'success_only', 'mute'].includes(value);

export const isRepeatCount = (value: unknown): value is number => typeof value === 'number' && value >= 1 && value <= 3;

/**
 * Missing data, broken JSON and values such as `5` or `null` all give an empty object, so callers
 * only have to check the fields.
 */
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
  // Mode and count are accepted or replaced together, never mixed with defaults.
  return isBroadcastMode(broadcast_mode) && isRepeatCount(repeat_count)
    ? { broadcast_mode, repeat_count }
    : { broadcast_mode: 'full', repeat_count: 1 };
}

/**
 * Nothing is checked here; an invalid pair is replaced when it is read.
 */
export const setOutputBroadcastSettings = ({ broadcast_mode, repeat_count }: OutputBroadcastSettings): Promise<void> =>
  storage.setItem(OUTPUT_BROADCAST_STORAGE_KEY, JSON.stringify({ broadcast_mode, repeat_count }));

/** Returns the paired speaker that announces payments, or null if there is none. */
export async function getSavedBluetoothDevice(): Promise<{ id: string } | null> {
  const device = await readStored(BLUETOOTH_STORAGE_KEY);
  return device.id ? (device as { id: string }) : null;
}

/** The three functions below aren't used until the app can connect to a Bluetooth speaker. */
let bluetoothConnected = false;

export const isBluetoothConnected = (): boolean => bluetoothConnected;

export const setBluetoothConnected = (connected: boolean): void => {
  bluetoothConnected = connected;
};

/**
 * Storage is read only while the speaker is connected.
 */
export const getBluetoothReadyForBroadcast = async (): Promise<boolean> =>
  bluetoothConnected && (await getSavedBluetoothDevice()) !== null;
