import type { PickedMedia } from '../../platform/media/pickMedia';
import { openLocalFile } from '../../platform/storage/localFiles';
import { formatDecimals } from '../formats/money';

const MIB = 1024 * 1024;

/** An image on the phone that can be uploaded. */
export interface LocalUploadFile {
  uri: string;
  originalPath?: string;
  mimeType?: string;
  fileName?: string;
}

export function toLocalFile({ path, mimeType = 'image/jpeg' }: PickedMedia): LocalUploadFile {
  const originalPath = path.replace(/^file:\/\//, '');
  return {
    uri: originalPath.startsWith('/') ? `file://${originalPath}` : path,
    originalPath,
    mimeType,
    fileName: originalPath.split('/').at(-1) || 'image.jpg',
  };
}

/** Throws an error with a message for the user if a file is too large. Accepts a file whose size can't be read. */
export async function checkFileSize(path: string, limit: number, label: string): Promise<void> {
  const size = await openLocalFile(path).then(
    (file) => file.size,
    () => 0,
  );
  if (size <= limit) return;
  throw new Error(
    `${label}大小不能超过 ${formatDecimals(limit / MIB, 1)}MB，当前约 ${formatDecimals(size / MIB, 2)}MB`,
  );
}
