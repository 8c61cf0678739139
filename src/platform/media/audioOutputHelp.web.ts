/*
 * Offers only the explanation, without `openSettings`: there is nothing to open.
 */
import type { audioOutputHelp as onPhones } from './audioOutputHelp';

export const audioOutputHelp: typeof onPhones = {
  text: '声音从哪里播放，由这台设备的系统设置决定。',
};
