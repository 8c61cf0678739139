import { extname } from 'node:path';

import type { RoutedRequest } from './LocalServer';
import { Reply } from './replies';

const CONTENT_TYPES: Record<string, string> = {
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.png': 'image/png',
  '.mp4': 'video/mp4',
  '.m4a': 'audio/mp4',
  '.mp3': 'audio/mpeg',
};

/**
 * Returns a file, or only the bytes that the request asks for. If a video player got the whole file each time, its
 * connection would stay busy.
 */
export function fileReply(
  bytes: Buffer,
  { path, headers }: Pick<RoutedRequest, 'path' | 'headers'>,
  type = CONTENT_TYPES[extname(path).toLowerCase()] ?? 'application/octet-stream',
): Reply {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? '') ?? [];
  const fileHeaders = { 'Content-Type': type, 'Accept-Ranges': 'bytes' };
  if (!from && !to) return new Reply(200, bytes, { ...fileHeaders, 'Content-Length': String(bytes.length) });

  // The range "-500" means the last 500 bytes.
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to));
  const end = from && to ? Math.min(Number(to), bytes.length - 1) : bytes.length - 1;
  if (start > end) return new Reply(416, '', { 'Content-Range': `bytes */${bytes.length}` });
  return new Reply(206, bytes.subarray(start, end + 1), {
    ...fileHeaders,
    'Content-Length': String(end + 1 - start),
    'Content-Range': `bytes ${start}-${end}/${bytes.length}`,
  });
}
