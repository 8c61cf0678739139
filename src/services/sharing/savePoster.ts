import type { ViewInstance } from 'react-native';

import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { saveToAlbum } from '../../platform/media/album';
import { captureView } from '../../platform/media/captureView';
import { openAppSettings } from '../../platform/otherApps/links';

interface Texts {
  /** What lies in the album now. */
  done: string;
  /** Why the album can't be written to, and where to allow it. */
  refused?: string;
}

const REFUSED = '保存图片需要相册权限，请在系统设置中开启「照片」相关权限。';

/** Puts a `Poster` into the phone's album as one picture, and says how that went. */
export async function savePoster(poster: ViewInstance | null, { done, refused = REFUSED }: Texts): Promise<void> {
  if (!poster) return;
  const origin = { ...createDialogOrigin(), actionName: '保存图片' };
  try {
    if ((await saveToAlbum(await captureView(poster))) === 'saved') return showAlert(origin, '保存成功', done);
    if (await showConfirm(origin, '需要相册权限', refused, { yes: '去设置', no: '取消' })) openAppSettings();
  } catch (error) {
    showAlert(origin, '保存失败', errorMessageOf(error, '请稍后重试'));
  }
}
