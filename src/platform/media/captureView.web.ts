import type { ViewInstance } from 'react-native';

/** The same resolution as on phones. By default, it would depend on the browser's zoom. */
const PIXEL_RATIO = 3;
const TRANSPARENT_IMAGE = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

export async function captureView(view: ViewInstance): Promise<string> {
  const { toBlob } = await import('html-to-image');
  // If a server doesn't let the page read an image, only that image stays empty. Otherwise, the whole capture would
  // fail.
  const options = { imagePlaceholder: TRANSPARENT_IMAGE, pixelRatio: PIXEL_RATIO };
  const image = await toBlob(view as unknown as HTMLElement, options);
  if (!image) throw new Error('无法生成图片');
  return URL.createObjectURL(image);
}
