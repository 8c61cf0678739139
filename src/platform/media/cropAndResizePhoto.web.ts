import type { cropAndResizePhoto as onPhones } from './cropAndResizePhoto';

/**
 * Draws the photo directly at its new size. On iPhones, a canvas with more than 16.7 million pixels stays black. In all
 * browsers, a full-size canvas would block the page.
 */
export const cropAndResizePhoto: typeof onPhones = async (uri, { crop, size, quality }) => {
  const photo = new Image();
  photo.src = uri;
  await photo.decode().catch(() => {
    throw new Error('无法读取这张图片，请换一张');
  });
  const area = crop ?? { originX: 0, originY: 0, width: photo.naturalWidth, height: photo.naturalHeight };
  const canvas = Object.assign(document.createElement('canvas'), {
    width: size?.width ?? area.width,
    height: size?.height ?? area.height,
  });
  const context = canvas.getContext('2d')!;
  // JPEG has no transparency: without a white background, transparent parts of the photo would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(photo, area.originX, area.originY, area.width, area.height, 0, 0, canvas.width, canvas.height);
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
  if (!file) throw new Error('无法处理这张图片，请换一张');
  return URL.createObjectURL(file);
};
