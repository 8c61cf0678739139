/*
 * Sends the user to Android's Bluetooth settings, which the app can open with an intent.
 */
import { Linking } from 'react-native';

import type { audioOutputHelp as onOtherPhones } from './audioOutputHelp';

export const audioOutputHelp: typeof onOtherPhones = {
  text: '请在系统的蓝牙设置里连接或断开设备，播报会从已连接的设备播放。',
  openSettings: () => Linking.sendIntent('android.settings.BLUETOOTH_SETTINGS'),
};
