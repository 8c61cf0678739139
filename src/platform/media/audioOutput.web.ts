/** Where its sound comes out is for the browser's own settings to say. */
export const getAudioDevices = async (): Promise<string[]> => [];

export async function setAudioDevice(_name: string): Promise<void> {
  throw new Error('浏览器不支持切换播放设备');
}
