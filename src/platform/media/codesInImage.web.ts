import { prepareZXingModule, purgeZXingModule, readBarcodes, type ReadInputBarcodeFormat } from 'zxing-wasm/reader';
import readerFile from 'zxing-wasm/reader/zxing_reader.wasm';

// Load the barcode reader's file from our own site. By default, the reader would download it from a public server.
const prepareReader = () => prepareZXingModule({ overrides: { locateFile: () => readerFile } });
prepareReader();

const CODE_FORMATS: ReadInputBarcodeFormat[] = [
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

export const canFindBarcodesInImages = true;

export async function readCodesInImage(uri: string): Promise<string[]> {
  const image = await createImageBitmap(await (await fetch(uri)).blob());
  return readCodes(image, image.width, image.height);
}

/** Reads the codes in an image, or in the current frame of a video. */
export async function readCodes(source: CanvasImageSource, width: number, height: number): Promise<string[]> {
  const canvas = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!;
  canvas.drawImage(source, 0, 0);
  const pixels = canvas.getImageData(0, 0, width, height);
  const results = await readBarcodes(pixels, { formats: CODE_FORMATS }).catch(resetReader);
  return results.map(({ text }) => text);
}

/**
 * Loads the reader again after an error. The package also keeps a reader that failed to download, and would then fail
 * every time.
 */
function resetReader(error: unknown): never {
  purgeZXingModule();
  prepareReader();
  throw error;
}
