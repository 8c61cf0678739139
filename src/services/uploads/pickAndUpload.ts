import { apiService } from '../../api/ApiService';
import { runForSameUser } from '../../api/core/shownUser';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { pickMedia, type PickedMedia } from '../../platform/media/pickMedia';
import { retryAfterSignIn } from '../session/retryAfterSignIn';
import { checkFileSize, toLocalFile } from './localUploadFile';
import { uploadAvatarToCos } from './uploadAvatarToCos';

/** The platform gives no more places at once. */
const MOST_PLACES = 6;

interface FormOptions {
  compressImageQuality?: number;
  compressImageMaxWidth?: number;
  compressImageMaxHeight?: number;
}

interface StorageOptions {
  /** What the pictures are for; the platform chooses their place by it. */
  scope: string;
  /** Of the compressed file. */
  maxSizeBytes?: number;
  /** Begins the sentence about a picture that is too large. */
  maxSizeLabel?: string;
  /** For what stays on the screen when the session ends: it goes on once the same person has signed in again. */
  outlivesSession?: boolean;
}

export interface PhotoOptions extends FormOptions, StorageOptions {}

interface AlbumOptions extends PhotoOptions {
  maxCount: number;
  /** Only for a single picture. */
  cropping?: boolean;
}

interface PickOptions extends FormOptions {
  from: 'album' | 'camera';
  count?: number;
  onTooMany?: () => void;
  /** Only for a single picture. */
  cropping?: boolean;
  /** Over the page where it is cropped. */
  cropTitle?: string;
}

/** Lets the user pick photos and stores them. Yields their addresses, none when the user changes their mind. */
export async function pickAndUploadMultipleImages(
  { maxCount, ...options }: AlbumOptions,
  origin = createDialogOrigin(),
): Promise<string[]> {
  const count = Math.min(MOST_PLACES, Math.max(1, maxCount));
  let tooMany = false;
  const onTooMany = () => {
    tooMany = true;
  };
  const addresses = await storePhotos(await pickPhotos({ from: 'album', count, onTooMany, ...options }), options);
  if (tooMany) tellTooMany(origin, count, addresses.length);
  return addresses;
}

export const tellTooMany = (origin: DialogOrigin, most: number, added: number) =>
  showAlert(origin, '提示', `最多只能添加${most}张图片，已添加${added}张`);

/** Photos that are still on the phone, for `storePhotos`. */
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

/** Stores any number of photos one after another, and yields their addresses in the same order: all of them, or none. */
export async function storePhotos(
  photos: PickedMedia[],
  { scope, maxSizeBytes, maxSizeLabel = '图片', outlivesSession }: StorageOptions,
): Promise<string[]> {
  if (maxSizeBytes) for (const { path } of photos) await checkFileSize(path, maxSizeBytes, maxSizeLabel);

  const addresses: string[] = [];
  for (let first = 0; first < photos.length; first += MOST_PLACES) {
    const group = photos.slice(first, first + MOST_PLACES);
    const ask = () => apiService.getUserUploadCredentials(scope, group.length);
    const { success, message, data } = await (outlivesSession ? retryAfterSignIn(ask) : ask());
    const places = data?.list ?? [];
    if (!success || places.length < group.length) throw new Error((!success && message) || '获取上传凭证失败');
    for (const [index, photo] of group.entries()) {
      const place = places[index]!;
      if (!place.fileUrl) throw new Error('上传凭证不完整');
      await uploadAvatarToCos(toLocalFile(photo), place);
      addresses.push(place.fileUrl);
    }
  }
  return addresses;
}
