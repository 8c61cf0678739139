import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import { CameraPermissionError, pickMedia } from '../../../platform/media/pickMedia';
import { openLocalFile } from '../../../platform/storage/localFiles';
import type { NewEntry } from '../store/Outbox';

const MAX_VIDEO_BYTES = 28 * 1024 * 1024;

/** The height limit is large, so that the text in a long screenshot stays readable. */
const PHOTO_OPTIONS = { maxWidth: 800, maxHeight: 8000, quality: 0.8 };

interface Options {
  photos?: typeof PHOTO_OPTIONS;
  /** Limit for videos that are recorded with the camera. */
  maxVideoMs?: number;
  /** The shortest duration that a video message gets, also if the real duration is unknown. */
  minSeconds?: number;
  onTooLarge?: (origin: DialogOrigin) => void;
}

const showTooLarge = (origin: DialogOrigin) =>
  showAlert(origin, '视频过大', '当前视频限制 28MB，请选择更短的视频或压缩后再发。');

/**
 * Lets the user choose or take a photo or video to send. Returns undefined if the user cancels, or after an error
 * message.
 */
export async function pickPhotoOrVideo(
  from: 'album' | 'camera',
  kind: 'photo' | 'video' | 'any',
  { photos = PHOTO_OPTIONS, maxVideoMs, minSeconds = 0, onTooLarge = showTooLarge }: Options = {},
): Promise<NewEntry | undefined> {
  const origin = { ...createDialogOrigin(), actionName: '发送图片或视频' };
  try {
    const [medium] = await pickMedia({ from, kind, photos, maxVideoMs, smallVideos: true });
    if (!medium) return undefined;
    const { path, mimeType = '', durationMs = 0 } = medium;
    const isVideo =
      kind === 'video' || durationMs > 0 || /\.(mp4|mov|m4v|3gp)$/i.test(path) || mimeType.startsWith('video/');
    if (!isVideo) return { type: 'image', content: '图片', imageUri: path };
    const size = await openLocalFile(path).then(
      (file) => file.size,
      () => 0,
    );
    const videoDuration = Math.max(minSeconds, Math.round(durationMs / 1000));
    if (size <= MAX_VIDEO_BYTES) return { type: 'video', content: '[视频]', videoUri: path, videoDuration };
    onTooLarge(origin);
  } catch (error) {
    log.warn('选择媒体失败:', error);
    const title = error instanceof CameraPermissionError ? '权限错误' : '提示';
    showAlert(
      origin,
      title,
      getUserErrorMessage(error, from === 'camera' ? '拍摄失败，请重试' : '读取失败，请检查网络后重试'),
    );
  }
  return undefined;
}
