import { Directory, File, FileMode, Paths } from 'expo-file-system';

import { upgradeToHttps } from './upgradeToHttps';

export interface LocalFile {
  size: number;
  /** The MIME type, such as "audio/mp4", if the system knows it. Phones derive it from the file name. */
  type?: string;
  /** Reads the bytes from `start` up to, but not including, `end`. A large file is never read as a whole. */
  read: (start: number, end: number) => Promise<Uint8Array<ArrayBuffer>>;
}

/** Adds "file://" to a path: some native modules return paths without it. */
export const toFileUrl = (path: string) => (path.startsWith('/') ? `file://${path}` : path);

const toFile = (path: string) => new File(toFileUrl(path));

/** Opens a file for reading. Throws if it doesn't exist. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const file = toFile(path);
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

/**
 * Copies a file into the app's cache under the given name, and returns the URL of the copy. Use it for a file of
 * another app, such as one with a content: URL.
 */
export async function copyToCache(path: string, name: string): Promise<string> {
  const copy = new File(Paths.cache, name);
  await toFile(path).copy(copy);
  return copy.uri;
}

/** Does nothing if the file no longer exists. */
export async function deleteLocalFile(path: string): Promise<void> {
  const file = toFile(path);
  if (file.exists) file.delete();
}

/** Thrown by `downloadToCache` if the file has more than `maxBytes`. */
export class FileTooLargeError extends Error {}

/**
 * Downloads a file to a folder in the cache, unless it is already there, and returns its URL. In browsers, does nothing
 * and returns `undefined`.
 *
 * The file gets its name only when it is complete, and a failed download leaves nothing behind. Rejects with
 * `FileTooLargeError` if it has more than `maxBytes`.
 */
export async function downloadToCache(
  address: string,
  folder: string,
  name: string,
  maxBytes = Infinity,
): Promise<string | undefined> {
  const directory = new Directory(Paths.cache, folder);
  const cachedFile = new File(directory, name);
  if (cachedFile.exists) return cachedFile.uri;
  directory.create({ intermediates: true, idempotent: true });
  const partialFile = new File(directory, `${name}.part`);
  const sizeLimit = new AbortController();
  const onProgress = ({ bytesWritten, totalBytes }: { bytesWritten: number; totalBytes: number }) => {
    if (Math.max(bytesWritten, totalBytes) > maxBytes) sizeLimit.abort();
  };
  try {
    await File.downloadFileAsync(upgradeToHttps(address), partialFile, {
      idempotent: true,
      onProgress,
      signal: sizeLimit.signal,
    });
  } catch (error) {
    if (partialFile.exists) partialFile.delete();
    throw sizeLimit.signal.aborted ? new FileTooLargeError() : error;
  }
  await partialFile.move(new File(directory, name), { overwrite: true });
  return cachedFile.uri;
}

const getSavedFilesFolder = () => new Directory(Paths.document, 'kept');
const toSavedFile = (name: string) => new File(getSavedFilesFolder(), name);

/**
 * Saves a copy of a file until `deleteSavedFile` is called. Remember its name, not its URL: an update of the app moves
 * the folder.
 */
export async function saveFile(path: string, name: string): Promise<void> {
  getSavedFilesFolder().create({ intermediates: true, idempotent: true });
  await toFile(path).copy(toSavedFile(name), { overwrite: true });
}

/** Returns the current URL of a saved file, or `undefined` if it no longer exists. */
export const findSavedFile = async (name: string): Promise<string | undefined> =>
  toSavedFile(name).exists ? toSavedFile(name).uri : undefined;

export async function deleteSavedFile(name: string): Promise<void> {
  if (toSavedFile(name).exists) toSavedFile(name).delete();
}
