import { prepareZXingModule, purgeZXingModule, readBarcodes, type ReadInputBarcodeFormat } from 'zxing-wasm/reader';
import readerFile from 'zxing-wasm/reader/zxing_reader.wasm';

// Left to itself, the reader would fetch this file from a public server.
const prepare = () => prepareZXingModule({ overrides: { locateFile: () => readerFile } });
prepare();

const CODES: ReadInputBarcodeFormat[] = [
  'QRCode',
  'EAN13',
  'EAN8',
  'Code128',
  'Code39',
  'Code93',
  'Codabar',
  'UPCA',
  'UPCE',
];

export const findsBarcodesInPictures = true;

export async function readCodesInPicture(uri: string): Promise<string[]> {
  const picture = await createImageBitmap(await (await fetch(uri)).blob());
  return readCodes(picture, picture.width, picture.height);
}

/** What stands before the camera is a picture, too. */
export async function readCodes(source: CanvasImageSource, width: number, height: number): Promise<string[]> {
  const canvas = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  canvas.drawImage(source, 0, 0);
  const pixels = canvas.getImageData(0, 0, width, height);
  const results = await readBarcodes(pixels, { formats: CODES }).catch(forgetReader);
  return results.map(({ text }) => text);
}

/** The package keeps a reader that didn't come, too, and would fail with it for good. */
function forgetReader(error: unknown): never {
  purgeZXingModule();
  prepare();
  throw error;
}
