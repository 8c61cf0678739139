import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

const MODULE = 'node_modules/zxing-wasm/dist/reader/zxing_reader.wasm';

/** What a camera reads from a picture with a code on it. */
export async function readCode(picture: Uint8Array): Promise<string | undefined> {
  prepareZXingModule({ overrides: { wasmBinary: readFileSync(MODULE).buffer as ArrayBuffer } });
  const [code] = await readBarcodes(picture);
  return code?.text;
}
