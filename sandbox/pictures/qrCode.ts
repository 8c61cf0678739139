import { crc32, deflateSync } from 'node:zlib';
import { encode } from 'uqr';

/** A greyscale image with one byte per pixel, row by row. */
export interface GreyImage {
  width: number;
  height: number;
  pixels: Buffer;
}

/** Draws the QR code for a text in the middle of a white image. */
export function drawQrCode(text: string, width = 480, height = width): GreyImage {
  const { data, size } = encode(text, { border: 4, ecc: 'M' });
  const scale = Math.floor(Math.min(width, height) / size);
  const left = Math.floor((width - size * scale) / 2);
  const top = Math.floor((height - size * scale) / 2);
  const pixels = Buffer.alloc(width * height, 255);
  for (let y = 0; y < size * scale; y += 1) {
    for (let x = 0; x < size * scale; x += 1) {
      if (data[Math.floor(y / scale)]![Math.floor(x / scale)]) pixels[(top + y) * width + left + x] = 0;
    }
  }
  return { width, height, pixels };
}

export function encodePng({ width, height, pixels }: GreyImage): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  // Bits per pixel. The colour type stays 0, which means greyscale.
  header[8] = 8;
  const rows = Array.from({ length: height }, (_row, y) => [
    Buffer.of(0),
    pixels.subarray(y * width, (y + 1) * width),
  ]).flat();
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.concat(rows))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(type: string, content: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), content]);
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(content.length);
  check.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, check]);
}
