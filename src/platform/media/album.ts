import { Asset, getPermissionsAsync, requestPermissionsAsync } from 'expo-media-library';
import { Platform } from 'react-native';

import { isAndroidBefore } from '../device/isAndroidBefore';
import { getOrRequestPermission } from './permission';

/** `denied`: the app may ask again. `blocked`: the user can only allow it in the phone's settings. */
export type SaveResult = 'saved' | 'denied' | 'blocked';

/** Saves a local photo or video to the phone's album. Asks for the permission first if the phone requires one. */
export async function saveToAlbum(path: string): Promise<SaveResult> {
  // Since Android 11, apps need no permission to add files to the album.
  if (Platform.OS !== 'android' || isAndroidBefore(30)) {
    const { granted, canAskAgain } = await getOrRequestPermission(
      '存储权限：用于把海报和图片保存到相册',
      () => getPermissionsAsync(true),
      () => requestPermissionsAsync(true),
    );
    if (!granted) return canAskAgain ? 'denied' : 'blocked';
  }
  await Asset.create(path);
  return 'saved';
}
