/*
 * Checks how the settings for announcing payments are read back from storage, and when a Bluetooth
 * speaker counts as ready. The tests write raw strings under the module's own keys to imitate
 * missing or damaged data.
 */
import { storage } from '../../platform/storage/storage';
import {
  BLUETOOTH_STORAGE_KEY,
  getBluetoothReadyForBroadcast,
  getOutputBroadcastSettings,
  OUTPUT_BROADCAST_STORAGE_KEY,
  setBluetoothConnected,
  setOutputBroadcastSettings,
} from './outputBroadcast';

test.each([
  null,
  'no JSON',
  '{"broadcast_mode":"loud","repeat_count":1}',
  '{"broadcast_mode":"mute","repeat_count":"2"}',
])('announces each payment once and with its amount if no valid setting is stored: %j', async (stored) => {
  await (stored === null
    ? storage.removeItem(OUTPUT_BROADCAST_STORAGE_KEY)
    : storage.setItem(OUTPUT_BROADCAST_STORAGE_KEY, stored));
  // One invalid field discards the whole setting: "mute" is a valid mode, but it is dropped
  // because its count is stored as text.
  expect(await getOutputBroadcastSettings()).toEqual({ broadcast_mode: 'full', repeat_count: 1 });
});

test('restores the saved settings for announcing payments', async () => {
  const quiet = { broadcast_mode: 'mute', repeat_count: 3 };
  await setOutputBroadcastSettings(quiet);
  expect(await getOutputBroadcastSettings()).toEqual(quiet);
});

test('announces payments through a Bluetooth speaker only while it is connected', async () => {
  setBluetoothConnected(true);
  // The connection alone isn't enough while no device is stored.
  expect(await getBluetoothReadyForBroadcast()).toBe(false);
  await storage.setItem(BLUETOOTH_STORAGE_KEY, '{"id":"AA:BB"}');
  expect(await getBluetoothReadyForBroadcast()).toBe(true);
  setBluetoothConnected(false);
  expect(await getBluetoothReadyForBroadcast()).toBe(false);
});
