import { crc32, deflateSync } from 'node:zlib';
import { encode } from 'uqr';

/** A grey picture, one byte for each point, row after row. */
export interface GreyPicture {
  width: number;
  height: number;
  points: Buffer;
}

/** The code for a text, black on white, in the middle of a picture of at least this size. */
export function drawQrCode(text: string, width = 480, height = width): GreyPicture {
  const { data, size } = encode(text, { border: 4, ecc: 'M' });
  const scale = Math.floor(Math.min(width, height) / size);
  const left = Math.floor((width - size * scale) / 2);
  const top = Math.floor((height - size * scale) / 2);
  const points = Buffer.alloc(width * height, 255);
  for (let y = 0; y < size * scale; y += 1) {
    for (let x = 0; x < size * scale; x += 1) {
      if (data[Math.floor(y / scale)]![Math.floor(x / scale)]) points[(top + y) * width + left + x] = 0;
    }
  }
  return { width, height, points };
}

export function toPng({ width, height, points }: GreyPicture): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  // Eight bits of grey.
  header[8] = 8;
  const rows = Array.from({ length: height }, (_row, y) => [
    Buffer.of(0),
    points.subarray(y * width, (y + 1) * width),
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
