import type { View } from 'react-native';

import { showAlert } from '../../platform/alerts/alert';
import { errorWords } from '../../platform/errorWords';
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
export async function savePoster(poster: View | null, { done, refused = REFUSED }: Texts): Promise<void> {
  if (!poster) return;
  try {
    if ((await saveToAlbum(await captureView(poster))) === 'saved') return showAlert('保存成功', done);
    showAlert('需要相册权限', refused, [
      { text: '取消', style: 'cancel' },
      { text: '去设置', onPress: openAppSettings },
    ]);
  } catch (error) {
    showAlert('保存失败', errorWords(error, '请稍后重试'));
  }
}
