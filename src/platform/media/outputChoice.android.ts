/*
 * Sends Android users to the system's Bluetooth settings, where playback devices are connected.
 */
import { Linking } from 'react-native';

import type { outputChoice as choice } from './outputChoice';

export const outputChoice: typeof choice = {
  words: '请在系统的蓝牙设置里连接或断开设备，播报会从已连接的设备播放。',
  open: () => Linking.sendIntent('android.settings.BLUETOOTH_SETTINGS'),
};
