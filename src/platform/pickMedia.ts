import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  type ImagePickerAsset,
  type ImagePickerOptions,
} from 'expo-image-picker';

export interface PickedMedia {
  path: string;
  mimeType?: string;
  fileName?: string;
  /** Of a video. */
  durationMs?: number;
}

export interface PhotoForm {
  /** The frame that the user moves over the photo; the result has its proportions. */
  crop?: { width: number; height: number };
  maxWidth: number;
  maxHeight: number;
  /** From 0 to 1. */
  quality: number;
}

interface Wish {
  from: 'album' | 'camera';
  kind: 'photo' | 'video' | 'any';
  /** More than one only from the album. */
  count?: number;
  /** What photos are brought to; left out, they come as they are. */
  photos?: PhotoForm;
}

const KINDS = { photo: ['images'], video: ['videos'], any: ['images', 'videos'] } as const;

/** Lets the user pick or take photos and videos. Empty when they change their mind. */
export async function pickMedia({ from, kind, count = 1, photos }: Wish): Promise<PickedMedia[]> {
  const options: ImagePickerOptions = {
    mediaTypes: [...KINDS[kind]],
    quality: 1,
    ...(photos?.crop && { allowsEditing: true, aspect: [photos.crop.width, photos.crop.height] }),
    ...(count > 1 && { allowsMultipleSelection: true, selectionLimit: count, orderedSelection: true }),
  };
  if (from === 'camera' && !(await requestCameraPermissionsAsync()).granted) throw new Error('请在设置中允许使用相机');
  const { assets } = await (from === 'camera' ? launchCameraAsync(options) : launchImageLibraryAsync(options));
  // A browser lets people choose more than they may.
  return Promise.all((assets ?? []).slice(0, count).map((asset) => bringTo(asset, photos)));
}

async function bringTo(asset: ImagePickerAsset, form?: PhotoForm): Promise<PickedMedia> {
  const { uri, mimeType, fileName, duration } = asset;
  const isVideo = asset.type === 'video' || mimeType?.startsWith('video/');
  if (form && !isVideo) return { path: await reduced(asset, form), mimeType: 'image/jpeg' };
  return { path: uri, mimeType, fileName: fileName ?? undefined, durationMs: duration ?? undefined };
}

async function reduced({ uri, width, height }: ImagePickerAsset, form: PhotoForm): Promise<string> {
  const photo = ImageManipulator.manipulate(uri);
  const frame = form.crop ? centred({ width, height }, form.crop) : { width, height };
  // A browser offers no frame to move: the middle of the photo is taken.
  if (form.crop) photo.crop({ ...frame, originX: (width - frame.width) / 2, originY: (height - frame.height) / 2 });
  const scale = Math.min(form.maxWidth / frame.width, form.maxHeight / frame.height);
  if (scale < 1) photo.resize({ width: Math.round(frame.width * scale), height: Math.round(frame.height * scale) });
  const image = await photo.renderAsync();
  return (await image.saveAsync({ format: SaveFormat.JPEG, compress: form.quality })).uri;
}

interface Size {
  width: number;
  height: number;
}

/** The largest part with the proportions of `shape`. */
function centred({ width, height }: Size, shape: Size): Size {
  const scale = Math.min(width / shape.width, height / shape.height);
  return { width: Math.floor(shape.width * scale), height: Math.floor(shape.height * scale) };
}
