import { apiService } from '../../api/ApiService';
import { pickMedia, type PickedMedia } from '../../platform/media/pickMedia';
import { checkFileSize, toLocalFile } from './localUploadFile';
import { uploadAvatarToCos } from './uploadAvatarToCos';

const MOST_PHOTOS = 6;

export interface PhotoOptions {
  /** What the pictures are for; the platform chooses their place by it. */
  scope: string;
  compressImageQuality?: number;
  compressImageMaxWidth?: number;
  compressImageMaxHeight?: number;
  /** Of the compressed file. */
  maxSizeBytes?: number;
  /** Begins the sentence about a picture that is too large. */
  maxSizeLabel?: string;
}

interface AlbumOptions extends PhotoOptions {
  maxCount: number;
  /** Only for a single picture. */
  cropping?: boolean;
}

/** Lets the user pick photos and stores them. Yields their addresses, none when the user changes their mind. */
export async function pickAndUploadMultipleImages({
  maxCount,
  cropping = false,
  ...options
}: AlbumOptions): Promise<string[]> {
  const count = Math.min(MOST_PHOTOS, Math.max(1, maxCount));
  return upload(
    await pickMedia({ from: 'album', kind: 'photo', count, photos: formOf(options, cropping && count === 1) }),
    options,
  );
}

/** The same with one photo from the camera. */
export const takePhotoAndUploadOne = async (options: PhotoOptions): Promise<string[]> =>
  upload(await pickMedia({ from: 'camera', kind: 'photo', photos: formOf(options, false) }), options);

function formOf(
  {
    compressImageQuality: quality = 0.8,
    compressImageMaxWidth: maxWidth = 1200,
    compressImageMaxHeight: maxHeight = 1200,
  }: PhotoOptions,
  isCropped: boolean,
) {
  return { quality, maxWidth, maxHeight, ...(isCropped && { crop: { width: maxWidth, height: maxHeight } }) };
}

async function upload(
  photos: PickedMedia[],
  { scope, maxSizeBytes, maxSizeLabel = '图片' }: PhotoOptions,
): Promise<string[]> {
  if (photos.length === 0) return [];
  if (maxSizeBytes) for (const { path } of photos) await checkFileSize(path, maxSizeBytes, maxSizeLabel);

  const { success, message, data } = await apiService.getUserUploadCredentials(scope, photos.length);
  const places = data?.list ?? [];
  if (!success || places.length < photos.length) throw new Error((!success && message) || '获取上传凭证失败');

  const addresses: string[] = [];
  for (const [index, photo] of photos.entries()) {
    const place = places[index]!;
    if (!place.fileUrl) throw new Error('上传凭证不完整');
    await uploadAvatarToCos(toLocalFile(photo), place);
    addresses.push(place.fileUrl);
  }
  return addresses;
}
