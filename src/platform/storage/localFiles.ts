import { Directory, File, FileMode, Paths } from 'expo-file-system';

import { loadable } from './loadable';

export interface LocalFile {
  size: number;
  /** As in "audio/mp4", where the system tells; phones go by the file's ending. */
  type?: string;
  /** The bytes from `start` up to but without `end`; a large file is never read whole. */
  read: (start: number, end: number) => Promise<Uint8Array<ArrayBuffer>>;
}

/** Some of the phone's modules write a path without "file://". */
export const fileAddress = (path: string) => (path.startsWith('/') ? `file://${path}` : path);

const fileAt = (path: string) => new File(fileAddress(path));

export async function openLocalFile(path: string): Promise<LocalFile> {
  const file = fileAt(path);
  if (!file.exists) throw new Error('文件不存在');
  return {
    size: file.size,
    type: file.type,
    read: async (start, end) => {
      const handle = file.open(FileMode.ReadOnly);
      try {
        handle.offset = start;
        return await handle.readBytes(end - start);
      } finally {
        handle.close();
      }
    },
  };
}

/** A copy of what another app lent, under a name of this app's own. */
export async function copyToCache(path: string, name: string): Promise<string> {
  const copy = new File(Paths.cache, name);
  await fileAt(path).copy(copy);
  return copy.uri;
}

/** Nothing happens when it is gone already. */
export async function deleteLocalFile(path: string): Promise<void> {
  const file = fileAt(path);
  if (file.exists) file.delete();
}

/** More came than was wanted. */
export class TooLarge extends Error {}

/**
 * Keeps what lies at an address in a folder of the cache, and yields where. It goes by its name only when it is whole;
 * an address that answers with an error leaves nothing behind, nor does one with more than `mostBytes`.
 */
export async function keepDownload(
  address: string,
  folder: string,
  name: string,
  mostBytes = Infinity,
): Promise<string | undefined> {
  const directory = new Directory(Paths.cache, folder);
  const kept = new File(directory, name);
  if (kept.exists) return kept.uri;
  directory.create({ intermediates: true, idempotent: true });
  const arriving = new File(directory, `${name}.part`);
  const limit = new AbortController();
  const onProgress = ({ bytesWritten, totalBytes }: { bytesWritten: number; totalBytes: number }) => {
    if (Math.max(bytesWritten, totalBytes) > mostBytes) limit.abort();
  };
  try {
    await File.downloadFileAsync(loadable(address), arriving, { idempotent: true, onProgress, signal: limit.signal });
  } catch (error) {
    if (arriving.exists) arriving.delete();
    throw limit.signal.aborted ? new TooLarge() : error;
  }
  await arriving.move(new File(directory, name), { overwrite: true });
  return kept.uri;
}

const keptFiles = () => new Directory(Paths.document, 'kept');
const kept = (name: string) => new File(keptFiles(), name);

/**
 * Keeps a copy until it is deleted. Remember its name, not where it lies: an update of the app moves the folder.
 */
export async function keepFile(path: string, name: string): Promise<void> {
  keptFiles().create({ intermediates: true, idempotent: true });
  await fileAt(path).copy(kept(name), { overwrite: true });
}

/** Where a kept file lies now; nowhere when it is gone. */
export const keptFile = async (name: string): Promise<string | undefined> =>
  kept(name).exists ? kept(name).uri : undefined;

export async function deleteKeptFile(name: string): Promise<void> {
  if (kept(name).exists) kept(name).delete();
}
