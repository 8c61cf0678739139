import type { PickedMedia } from '../../platform/media/pickMedia';
import { openLocalFile } from '../../platform/storage/localFiles';
import { withDecimals } from '../formats/money';

const MIB = 1024 * 1024;

/** A local picture, ready to be stored. */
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

/** Fails, with words for the user, when a file is too large. One whose size can't be read passes. */
export async function checkFileSize(path: string, limit: number, label: string): Promise<void> {
  const size = await openLocalFile(path).then(
    (file) => file.size,
    () => 0,
  );
  if (size <= limit) return;
  throw new Error(`${label}大小不能超过 ${withDecimals(limit / MIB, 1)}MB，当前约 ${withDecimals(size / MIB, 2)}MB`);
}
