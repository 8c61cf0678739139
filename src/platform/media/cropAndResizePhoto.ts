import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import type { CropArea, Size } from './cropArea';

export interface CropAndResizeOptions {
  /** The part of the photo to keep. By default, the whole photo. */
  crop?: CropArea;
  /** The new size. By default, the size doesn't change. */
  size?: Size;
  /** JPEG quality from 0 to 1. */
  quality: number;
}

/** Saves a photo, or a part of it, as a JPEG file, and returns its URL. */
export async function cropAndResizePhoto(uri: string, { crop, size, quality }: CropAndResizeOptions): Promise<string> {
  const work = ImageManipulator.manipulate(uri);
  if (crop) work.crop(crop);
  if (size) work.resize(size);
  const image = await work.renderAsync();
  try {
    return (await image.saveAsync({ format: SaveFormat.JPEG, compress: quality })).uri;
  } finally {
    // Free dozens of megabytes now: the garbage collector doesn't know how large these images are, and would keep them
    // for a long time.
    image.release();
    work.release();
  }
}
