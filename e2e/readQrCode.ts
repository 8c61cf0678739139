import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

const MODULE = 'node_modules/zxing-wasm/dist/reader/zxing_reader.wasm';

/** Returns the text of the QR code in an image, or undefined if there is none. */
export async function readQrCode(image: Uint8Array): Promise<string | undefined> {
  prepareZXingModule({ overrides: { wasmBinary: readFileSync(MODULE).buffer as ArrayBuffer } });
  const [code] = await readBarcodes(image);
  return code?.text;
}
