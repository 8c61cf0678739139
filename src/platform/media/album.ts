import { Asset, getPermissionsAsync, requestPermissionsAsync } from 'expo-media-library';
import { Platform } from 'react-native';

import { isAndroidBefore } from '../device/isAndroidBefore';
import { askOnce } from './permission';

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type Saved = 'saved' | 'denied' | 'blocked';

/** Puts a picture or video of this phone into its album. */
export async function saveToAlbum(path: string): Promise<Saved> {
  // From Android 11 on, every app may add to the album.
  if (Platform.OS !== 'android' || isAndroidBefore(30)) {
    const { granted, canAskAgain } = await askOnce(
      '存储权限：用于把海报和图片保存到相册',
      () => getPermissionsAsync(true),
      () => requestPermissionsAsync(true),
    );
    if (!granted) return canAskAgain ? 'denied' : 'blocked';
  }
  await Asset.create(path);
  return 'saved';
}
