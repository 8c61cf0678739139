import { extname } from 'node:path';

import type { Call } from './Platform';
import { Reply } from './replies';

const TYPES: Record<string, string> = {
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.png': 'image/png',
  '.mp4': 'video/mp4',
  '.m4a': 'audio/mp4',
  '.mp3': 'audio/mpeg',
};

/** A file, or the part that was asked for: a player that gets the whole of a video keeps its connection busy. */
export function storedFile(
  bytes: Buffer,
  { path, headers }: Pick<Call, 'path' | 'headers'>,
  type = TYPES[extname(path).toLowerCase()] ?? 'application/octet-stream',
): Reply {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? '') ?? [];
  const described = { 'Content-Type': type, 'Accept-Ranges': 'bytes' };
  if (!from && !to) return new Reply(200, bytes, { ...described, 'Content-Length': String(bytes.length) });

  // "-500" asks for the last 500 bytes.
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to));
  const end = from && to ? Math.min(Number(to), bytes.length - 1) : bytes.length - 1;
  if (start > end) return new Reply(416, '', { 'Content-Range': `bytes */${bytes.length}` });
  return new Reply(206, bytes.subarray(start, end + 1), {
    ...described,
    'Content-Length': String(end + 1 - start),
    'Content-Range': `bytes ${start}-${end}/${bytes.length}`,
  });
}
