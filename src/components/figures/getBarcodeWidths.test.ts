/*
 * Draws the widths from `getBarcodeWidths` as an RGBA image and lets ZXing decode it, so symbol
 * table, check symbol and stop symbol are tested together.
 */
import { readFileSync } from 'node:fs';
import { TextDecoder as NodeTextDecoder } from 'node:util';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

import { getBarcodeWidths } from './getBarcodeWidths';

// The `TextDecoder` of this test environment only supports UTF-8, but the barcode reader needs more.
globalThis.TextDecoder = NodeTextDecoder as typeof TextDecoder;

test('draws a barcode that a scanner can read', async () => {
  const wasmBinary = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary.buffer as ArrayBuffer }, fireImmediately: true });
  // The 10 at both ends is the blank margin a scanner needs. Even indexes are white: the 20 digits
  // give 79 widths, so the margins land on 0 and 80, and the bars on odd indexes. A module is two
  // pixels wide.
  const modules = [10, ...getBarcodeWidths('28461937502846193750'), 10].flatMap((width, index) =>
    Array.from({ length: width * 2 }, () => (index % 2 === 0 ? 255 : 0)),
  );
  const height = 60;
  // Red, green and blue share one shade; 255 makes the pixel opaque.
  const row = modules.flatMap((shade) => [shade, shade, shade, 255]);
  const data = Uint8ClampedArray.from(Array.from({ length: height }, () => row).flat());
  const [found] = await readBarcodes({ data, width: modules.length, height, colorSpace: 'srgb' } as ImageData);
  expect([found?.format, found?.text]).toEqual(['Code128', '28461937502846193750']);
});
