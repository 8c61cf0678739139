import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import type { Cut, Size } from './cropPhoto';

export interface Redrawing {
  /** Left out, all of it. */
  cut?: Cut;
  /** Left out, it stays as large as it is. */
  size?: Size;
  /** From 0 to 1. */
  quality: number;
}

/** Makes a JPEG of a photo, or of a part of it, and yields where that lies. */
export async function redrawPhoto(uri: string, { cut, size, quality }: Redrawing): Promise<string> {
  const work = ImageManipulator.manipulate(uri);
  if (cut) work.crop(cut);
  if (size) work.resize(size);
  const image = await work.renderAsync();
  try {
    return (await image.saveAsync({ format: SaveFormat.JPEG, compress: quality })).uri;
  } finally {
    // Dozens of megabytes, which JavaScript doesn't feel and would leave lying.
    image.release();
    work.release();
  }
}
