import type { ViewInstance } from 'react-native';

/** Resolution of the PNG image, as on phones. By default, it would depend on the browser's zoom. */
const PIXEL_RATIO = 3;
const TRANSPARENT_IMAGE = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

export async function captureView(view: ViewInstance): Promise<string> {
  const { toBlob } = await import('html-to-image');
  // Use an empty image if a server doesn't let the page read the real one. Otherwise, the whole capture would fail.
  const options = { imagePlaceholder: TRANSPARENT_IMAGE, pixelRatio: PIXEL_RATIO };
  const image = await toBlob(view as unknown as HTMLElement, options);
  if (!image) throw new Error('无法生成图片');
  return URL.createObjectURL(image);
}
