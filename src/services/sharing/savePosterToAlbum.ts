import type { ViewInstance } from 'react-native';

import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { saveToAlbum } from '../../platform/media/album';
import { captureView } from '../../platform/media/captureView';
import { openAppSettings } from '../../platform/otherApps/links';

interface Texts {
  /** Shown after the image has been saved. */
  savedText: string;
  /** Shown if the app may not write to the photo album. Tells the user how to allow it. */
  blockedText?: string;
}

const DEFAULT_BLOCKED_TEXT = '保存图片需要相册权限，请在系统设置中开启「照片」相关权限。';

/** Saves a `HiddenPoster` as an image in the phone's photo album, and shows the result. */
export async function savePosterToAlbum(
  poster: ViewInstance | null,
  { savedText, blockedText = DEFAULT_BLOCKED_TEXT }: Texts,
): Promise<void> {
  if (!poster) return;
  const origin = { ...createDialogOrigin(), actionName: '保存图片' };
  try {
    if ((await saveToAlbum(await captureView(poster))) === 'saved') return showAlert(origin, '保存成功', savedText);
    if (await showConfirm(origin, '需要相册权限', blockedText, { yes: '去设置', no: '取消' })) openAppSettings();
  } catch (error) {
    showAlert(origin, '保存失败', getUserErrorMessage(error, '请稍后重试'));
  }
}
