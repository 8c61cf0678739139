interface AudioOutputHelp {
  /** Tells the user how to choose the device that plays the sound. */
  text: string;
  /** Opens the settings for choosing that device. Missing if an app can't open them. */
  openSettings?: () => Promise<void>;
}

/**
 * How the user can choose the speaker or headphones for the app's sounds. An app can't choose this itself, except for
 * phone calls.
 */
export const audioOutputHelp: AudioOutputHelp = {
  text: '请从屏幕右上角下滑打开控制中心，在播放面板里选择蓝牙或 AirPlay 设备，播报会从那里播放。',
};
