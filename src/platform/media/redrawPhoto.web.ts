import type { redrawPhoto as redraw } from './redrawPhoto';

/**
 * Draws the photo straight at its new size: on an iPhone a larger canvas than 16.7 million points stays black, and one at
 * full size holds the page up everywhere.
 */
export const redrawPhoto: typeof redraw = async (uri, { cut, size, quality }) => {
  const photo = new Image();
  photo.src = uri;
  await photo.decode().catch(() => {
    throw new Error('无法读取这张图片，请换一张');
  });
  const part = cut ?? { originX: 0, originY: 0, width: photo.naturalWidth, height: photo.naturalHeight };
  const canvas = Object.assign(document.createElement('canvas'), {
    width: size?.width ?? part.width,
    height: size?.height ?? part.height,
  });
  const pen = canvas.getContext('2d')!;
  // What is transparent in the photo would turn black.
  pen.fillStyle = 'white';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(photo, part.originX, part.originY, part.width, part.height, 0, 0, canvas.width, canvas.height);
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
  if (!file) throw new Error('无法处理这张图片，请换一张');
  return URL.createObjectURL(file);
};
