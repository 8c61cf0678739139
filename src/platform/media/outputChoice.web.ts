import type { outputChoice as choice } from './outputChoice';

export const outputChoice: typeof choice = {
  words: '播报会从这台设备当前的输出播放，可在系统设置里更换。',
};
