/*
 * Gives browser users a hint only, with no `open` to call.
 */
import type { outputChoice as choice } from './outputChoice';

export const outputChoice: typeof choice = {
  words: '声音从哪里播放，由这台设备的系统设置决定。',
};
