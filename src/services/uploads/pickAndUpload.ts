import { apiService } from '../../api/ApiService';
import { runForSameUser } from '../../api/core/runForSameUser';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { pickMedia, type PickedMedia } from '../../platform/media/pickMedia';
import { retryAfterSignIn } from '../session/retryAfterSignIn';
import { checkFileSize, toLocalFile } from './localUploadFile';
import { uploadAvatarToCos } from './uploadAvatarToCos';

/** The server returns upload credentials for at most 6 files at once. */
const MAX_FILES_PER_REQUEST = 6;

interface FormOptions {
  compressImageQuality?: number;
  compressImageMaxWidth?: number;
  compressImageMaxHeight?: number;
}

interface StorageOptions {
  /** The purpose of the images, such as "report". The server chooses the storage folder by it. */
  scope: string;
  /** The maximum size of an image after compression. */
  maxSizeBytes?: number;
  /** What the error message calls an image that is too large, such as "店铺头像" (shop avatar). */
  maxSizeLabel?: string;
  /**
   * Set this if the screen stays open when the session ends. The upload then continues after the same user has signed
   * in again.
   */
  continuesAfterSignIn?: boolean;
}

export interface PhotoOptions extends FormOptions, StorageOptions {}

interface AlbumOptions extends PhotoOptions {
  maxCount: number;
  /** Lets the user crop the image. Only works for a single image. */
  cropping?: boolean;
}

interface PickOptions extends FormOptions {
  from: 'album' | 'camera';
  count?: number;
  onTooMany?: () => void;
  /** Lets the user crop the image. Only works for a single image. */
  cropping?: boolean;
  /** The title of the page on which the user crops the image. */
  cropTitle?: string;
}

/** Lets the user pick photos, and uploads them. Returns their URLs, or an empty list if the user cancels. */
export async function pickAndUploadMultipleImages(
  { maxCount, ...options }: AlbumOptions,
  origin = createDialogOrigin(),
): Promise<string[]> {
  const count = Math.min(MAX_FILES_PER_REQUEST, Math.max(1, maxCount));
  let hasTooMany = false;
  const onTooMany = () => {
    hasTooMany = true;
  };
  const urls = await uploadPhotos(await pickPhotos({ from: 'album', count, onTooMany, ...options }), options);
  if (hasTooMany) showImageLimitAlert(origin, count, urls.length);
  return urls;
}

export const showImageLimitAlert = (origin: DialogOrigin, maxCount: number, added: number) =>
  showAlert(origin, '提示', `最多只能添加${maxCount}张图片，已添加${added}张`);

/** Lets the user pick or take photos. Upload them with `uploadPhotos`. */
export const pickPhotos = ({
  from,
  count = 1,
  onTooMany,
  cropping = false,
  cropTitle: title,
  compressImageQuality: quality = 0.8,
  compressImageMaxWidth: maxWidth = 1200,
  compressImageMaxHeight: maxHeight = 1200,
}: PickOptions): Promise<PickedMedia[]> => {
  const crop = cropping && count === 1 ? { width: maxWidth, height: maxHeight, title } : undefined;
  const photos = { quality, maxWidth, maxHeight, crop };
  return runForSameUser(() => pickMedia({ from, kind: 'photo', count, onTooMany, photos }));
};

/** Uploads photos one after another. Returns their URLs in the same order, or throws an error if one upload fails. */
export async function uploadPhotos(
  photos: PickedMedia[],
  { scope, maxSizeBytes, maxSizeLabel = '图片', continuesAfterSignIn }: StorageOptions,
): Promise<string[]> {
  if (maxSizeBytes) for (const { path } of photos) await checkFileSize(path, maxSizeBytes, maxSizeLabel);

  const urls: string[] = [];
  for (let first = 0; first < photos.length; first += MAX_FILES_PER_REQUEST) {
    const group = photos.slice(first, first + MAX_FILES_PER_REQUEST);
    const loadCredentials = () => apiService.getUserUploadCredentials(scope, group.length);
    const { success, message, data } = await (continuesAfterSignIn
      ? retryAfterSignIn(loadCredentials)
      : loadCredentials());
    const credentials = data?.list ?? [];
    if (!success || credentials.length < group.length) throw new Error((!success && message) || '获取上传凭证失败');
    for (const [index, photo] of group.entries()) {
      const photoCredentials = credentials[index]!;
      if (!photoCredentials.fileUrl) throw new Error('上传凭证不完整');
      await uploadAvatarToCos(toLocalFile(photo), photoCredentials);
      urls.push(photoCredentials.fileUrl);
    }
  }
  return urls;
}
