import {
  UIImagePickerPreferredAssetRepresentationMode as Form,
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
import { cropPhoto, type Shape } from './cropPhoto';
import { oneChoice } from './oneChoice';
import { askOnce } from './permission';
import { pickerDurationUnit } from './pickerDurationUnit';
import { redrawPhoto } from './redrawPhoto';

export interface PickedMedia {
  path: string;
  mimeType?: string;
  fileName?: string;
  /** Of a video. */
  durationMs?: number;
}

export interface PhotoForm {
  /** For a single photo: the user moves it under a frame of these proportions. */
  crop?: Shape;
  maxWidth: number;
  maxHeight: number;
  /** From 0 to 1. */
  quality: number;
}

interface Wish {
  from: 'album' | 'camera';
  kind: 'photo' | 'video' | 'any';
  /** More than one only from the album, in the order of the taps. */
  count?: number;
  /** Only the first `count` have been taken: browsers and older Androids let people choose more than they may. */
  onTooMany?: () => void;
  /** What photos are brought to; left out, they come as they are. */
  photos?: PhotoForm;
  /** How long the camera films at most. A chosen video may be longer: look at its `durationMs`. */
  longestFilmMs?: number;
  /** A minute that an iPhone films, or makes smaller when it is chosen, has less than 28 MB. */
  smallFilms?: boolean;
}

/** The user has not allowed the camera, or what it needs: the phone's settings are the way on. */
export class CameraRefused extends Error {}

const KINDS = { photo: ['images'], video: ['videos'], any: ['images', 'videos'] } as const;

/** Lets the user pick or take photos and videos, one choice at a time. Empty when they change their mind. */
export async function pickMedia({
  from,
  kind,
  count = 1,
  onTooMany,
  photos,
  longestFilmMs = 0,
  smallFilms,
}: Wish): Promise<PickedMedia[]> {
  const options: ImagePickerOptions = {
    mediaTypes: [...KINDS[kind]],
    quality: 1,
    videoMaxDuration: longestFilmMs / 1000,
    ...(smallFilms && { videoQuality: Quality.Medium }),
    // iPhones photograph and film in forms that others can't show. Films are exported, also from iCloud; as they are, they
    // would come only after a question about the whole album. Photos that are chosen beside them are redrawn here.
    preferredAssetRepresentationMode: kind === 'photo' ? Form.Compatible : Form.Current,
    videoExportPreset: smallFilms ? VideoExportPreset.H264_640x480 : VideoExportPreset.H264_960x540,
    shouldDownloadFromNetwork: true,
    ...(count > 1 && {
      allowsMultipleSelection: true,
      // The album of an older Android may not count, and what is too much would be dropped without a word.
      selectionLimit: isAndroidBefore(33) ? 0 : count,
      orderedSelection: true,
    }),
  };
  if (from === 'camera') await askForCamera(kind);
  const launch = from === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  const chosen = await oneChoice(() => launch(options));
  const picked = chosen?.assets ?? [];
  if (picked.length > count) onTooMany?.();
  const brought: PickedMedia[] = [];
  // One after another: twenty photos at full size at once are more than an iPhone gives to an app.
  for (const asset of picked.slice(0, count)) brought.push(...(await bringTo(asset, photos)));
  return brought;
}

const NO_CAMERA = {
  photo: '需要相机权限才能拍照，请在设置中开启',
  film: '需要相机和麦克风权限才能拍摄视频，请在设置中开启',
};

async function askForCamera(kind: Wish['kind']): Promise<void> {
  const camera = await askOnce(
    '相机权限：用于拍摄您要发送或上传的照片和视频',
    getCameraPermissionsAsync,
    requestCameraPermissionsAsync,
  );
  if (!camera.granted) throw new CameraRefused(NO_CAMERA[kind === 'photo' ? 'photo' : 'film']);
  // Up to Android 9, the camera hands its pictures over by way of the phone's storage.
  if (!isAndroidBefore(29)) return;
  const storage = await askOnce(
    '存储权限：用于保存您拍摄的照片和视频',
    () => getMediaLibraryPermissionsAsync(true),
    () => requestMediaLibraryPermissionsAsync(true),
  );
  if (!storage.granted) throw new CameraRefused('请在设置中允许使用存储空间，拍摄的内容要先存到手机');
}

/** Nothing when people change their mind while they crop. */
async function bringTo(asset: ImagePickerAsset, form?: PhotoForm): Promise<PickedMedia[]> {
  const { uri, mimeType, fileName, duration } = asset;
  const isVideo = asset.type === 'video' || mimeType?.startsWith('video/');
  if (form && !isVideo) {
    const path = await reduced(asset, form);
    return path ? [{ path, mimeType: 'image/jpeg' }] : [];
  }
  const durationMs = duration && Number.isFinite(duration) ? Math.round(duration * pickerDurationUnit) : undefined;
  return [{ path: uri, mimeType, fileName: fileName ?? undefined, durationMs }];
}

async function reduced(asset: ImagePickerAsset, form: PhotoForm): Promise<string | undefined> {
  if (form.crop && !(asset.width && asset.height)) throw new Error('无法读取这张图片，请换一张');
  const cut = form.crop && (await cropPhoto(asset, form.crop));
  if (form.crop && !cut) return undefined;
  const { width, height } = cut ?? asset;
  const scale = Math.min(form.maxWidth / width, form.maxHeight / height);
  const size = scale < 1 ? { width: Math.round(width * scale), height: Math.round(height * scale) } : undefined;
  const uri = await redrawPhoto(asset.uri, { cut, size, quality: form.quality });
  // The picker's own copy: it may show more than people want to give away.
  await deleteLocalFile(asset.uri).catch((error: unknown) => log.warn('删除原图副本失败:', error));
  return uri;
}
