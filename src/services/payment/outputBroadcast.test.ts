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
])('where %j is stored, payments are announced in full and once', async (stored) => {
  await (stored === null
    ? storage.removeItem(OUTPUT_BROADCAST_STORAGE_KEY)
    : storage.setItem(OUTPUT_BROADCAST_STORAGE_KEY, stored));
  expect(await getOutputBroadcastSettings()).toEqual({ broadcast_mode: 'full', repeat_count: 1 });
});

test('what was set is found again', async () => {
  const quiet = { broadcast_mode: 'mute', repeat_count: 3 };
  await setOutputBroadcastSettings(quiet);
  expect(await getOutputBroadcastSettings()).toEqual(quiet);
});

test('a speaker announces payments only while it is known and connected', async () => {
  setBluetoothConnected(true);
  expect(await getBluetoothReadyForBroadcast()).toBe(false);
  await storage.setItem(BLUETOOTH_STORAGE_KEY, '{"id":"AA:BB"}');
  expect(await getBluetoothReadyForBroadcast()).toBe(true);
  setBluetoothConnected(false);
  expect(await getBluetoothReadyForBroadcast()).toBe(false);
});
