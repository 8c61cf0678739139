interface OutputChoice {
  /** How people choose it. */
  words: string;
  /** Takes them there, where an app may. */
  open?: () => Promise<void>;
}

/** What the phone's sound comes out of is for its system to say: an app can only steer calls. */
export const outputChoice: OutputChoice = {
  words: '请从屏幕右上角下滑打开控制中心，在播放面板里选择蓝牙或 AirPlay 设备，播报会从那里播放。',
};
