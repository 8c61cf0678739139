import type { ViewInstance } from 'react-native';

/** As on a phone. Left out, it would follow the browser's zoom. */
const FINE_ENOUGH_TO_PRINT = 3;
const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

export async function captureView(view: ViewInstance): Promise<string> {
  const { toBlob } = await import('html-to-image');
  // A picture that its server doesn't hand out stays empty, in place of failing the whole.
  const options = { imagePlaceholder: NOTHING, pixelRatio: FINE_ENOUGH_TO_PRINT };
  const picture = await toBlob(view as unknown as HTMLElement, options);
  if (!picture) throw new Error('无法生成图片');
  return URL.createObjectURL(picture);
}
