import {
  UIImagePickerPreferredAssetRepresentationMode as AssetRepresentation,
  getCameraPermissionsAsync,
  getMediaLibraryPermissionsAsync,
  launchCameraAsync,
  launchImageLibraryAsync,
  UIImagePickerControllerQualityType as Quality,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
  VideoExportPreset,
  type ImagePickerAsset,
  type ImagePickerOptions,
} from 'expo-image-picker';

import { isAndroidBefore } from '../device/isAndroidBefore';
import { log } from '../log';
import { deleteLocalFile } from '../storage/localFiles';
import { cropAndResizePhoto } from './cropAndResizePhoto';
import { pickCropArea, type CropShape } from './cropArea';
import { openPicker } from './openPicker';
import { getOrRequestPermission } from './permission';
import { PICKER_DURATION_UNIT_MS } from './pickerDurationUnit';

export interface PickedMedia {
  path: string;
  mimeType?: string;
  fileName?: string;
  /** Only set for videos. */
  durationMs?: number;
}

export interface PhotoFormat {
  /** The user crops the photo to these proportions. Only for a single photo. */
  crop?: CropShape;
  maxWidth: number;
  maxHeight: number;
  /** JPEG quality from 0 to 1. */
  quality: number;
}

interface PickOptions {
  from: 'album' | 'camera';
  kind: 'photo' | 'video' | 'any';
  /**
   * Maximum number of files. They are returned in the order in which the user has tapped them. The camera always
   * returns one.
   */
  count?: number;
  /**
   * Called if the user picks more than `count` files, which browsers and older Androids allow. Only the first `count`
   * are returned.
   */
  onTooMany?: () => void;
  /** The size and quality to which photos are converted. By default, photos stay unchanged. */
  photos?: PhotoFormat;
  /** Maximum duration of a recording with the camera. A video from the album may be longer: check its `durationMs`. */
  maxVideoMs?: number;
  /** Makes iPhones record or export smaller videos: a minute has less than 28 MB. */
  smallVideos?: boolean;
}

/**
 * Thrown if the user has refused the camera, or a permission that it needs. They can only allow it in the phone's
 * settings.
 */
export class CameraPermissionError extends Error {}

const KINDS = { photo: ['images'], video: ['videos'], any: ['images', 'videos'] } as const;

/**
 * Lets the user pick photos or videos from the album, or take one with the camera. Returns an empty list if they
 * cancel.
 */
export async function pickMedia({
  from,
  kind,
  count = 1,
  onTooMany,
  photos,
  maxVideoMs = 0,
  smallVideos,
}: PickOptions): Promise<PickedMedia[]> {
  const options: ImagePickerOptions = {
    mediaTypes: [...KINDS[kind]],
    quality: 1,
    videoMaxDuration: maxVideoMs / 1000,
    ...(smallVideos && { videoQuality: Quality.Medium }),
    // iPhones store photos and videos in formats that other devices can't show. So let iOS convert photos, and export
    // videos, also from iCloud: for an original video, iOS would first ask for access to the whole album. If photos are
    // picked together with videos, `preparePhoto` converts the photos.
    preferredAssetRepresentationMode: kind === 'photo' ? AssetRepresentation.Compatible : AssetRepresentation.Current,
    videoExportPreset: smallVideos ? VideoExportPreset.H264_640x480 : VideoExportPreset.H264_960x540,
    shouldDownloadFromNetwork: true,
    ...(count > 1 && {
      allowsMultipleSelection: true,
      // On older Androids, set no limit (0). Their album may ignore the limit, and the picker would then silently drop
      // the extra files, so that `onTooMany` would never be called.
      selectionLimit: isAndroidBefore(33) ? 0 : count,
      orderedSelection: true,
    }),
  };
  if (from === 'camera') await ensureCameraPermission(kind);
  const launch = from === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  const chosen = await openPicker(() => launch(options));
  const picked = chosen?.assets ?? [];
  if (picked.length > count) onTooMany?.();
  const result: PickedMedia[] = [];
  // Convert the photos one after another: twenty full-size photos at once would need more memory than iOS gives to an
  // app.
  for (const asset of picked.slice(0, count)) result.push(...(await toPickedMedia(asset, photos)));
  return result;
}

const CAMERA_REFUSED_MESSAGES = {
  photo: '需要相机权限才能拍照，请在设置中开启',
  film: '需要相机和麦克风权限才能拍摄视频，请在设置中开启',
};

async function ensureCameraPermission(kind: PickOptions['kind']): Promise<void> {
  const camera = await getOrRequestPermission(
    '相机权限：用于拍摄您要发送或上传的照片和视频',
    getCameraPermissionsAsync,
    requestCameraPermissionsAsync,
  );
  if (!camera.granted) throw new CameraPermissionError(CAMERA_REFUSED_MESSAGES[kind === 'photo' ? 'photo' : 'film']);
  // Up to Android 9, the camera saves its photos and videos to the phone's storage, which needs another permission.
  if (!isAndroidBefore(29)) return;
  const storage = await getOrRequestPermission(
    '存储权限：用于保存您拍摄的照片和视频',
    () => getMediaLibraryPermissionsAsync(true),
    () => requestMediaLibraryPermissionsAsync(true),
  );
  if (!storage.granted) throw new CameraPermissionError('请在设置中允许使用存储空间，拍摄的内容要先存到手机');
}

/** Returns an empty list if the user cancels while cropping. */
async function toPickedMedia(asset: ImagePickerAsset, format?: PhotoFormat): Promise<PickedMedia[]> {
  const { uri, mimeType, fileName, duration } = asset;
  const isVideo = asset.type === 'video' || mimeType?.startsWith('video/');
  if (format && !isVideo) {
    const path = await preparePhoto(asset, format);
    return path ? [{ path, mimeType: 'image/jpeg' }] : [];
  }
  const durationMs = duration && Number.isFinite(duration) ? Math.round(duration * PICKER_DURATION_UNIT_MS) : undefined;
  return [{ path: uri, mimeType, fileName: fileName ?? undefined, durationMs }];
}

async function preparePhoto(asset: ImagePickerAsset, format: PhotoFormat): Promise<string | undefined> {
  if (format.crop && !(asset.width && asset.height)) throw new Error('无法读取这张图片，请换一张');
  const crop = format.crop && (await pickCropArea(asset, format.crop));
  if (format.crop && !crop) return undefined;
  const { width, height } = crop ?? asset;
  const scale = Math.min(format.maxWidth / width, format.maxHeight / height);
  const size = scale < 1 ? { width: Math.round(width * scale), height: Math.round(height * scale) } : undefined;
  const uri = await cropAndResizePhoto(asset.uri, { crop, size, quality: format.quality });
  // Delete the picker's copy of the original photo: it may show more than the user wants to share.
  await deleteLocalFile(asset.uri).catch((error: unknown) => log.warn('删除原图副本失败:', error));
  return uri;
}
