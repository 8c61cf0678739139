import type { LocalFile } from './localFiles';
import { storagePrefix } from './tabPhone.web';

/** Opens a file that the user has picked. Its URL is only valid in this page. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const blob = await (await fetch(path)).blob();
  return {
    size: blob.size,
    type: blob.type.split(';')[0],
    read: async (start, end) => new Uint8Array(await blob.slice(start, end).arrayBuffer()),
  };
}

/** Returns the path unchanged: a web page can read a file wherever it is. */
export const copyToCache = async (path: string) => path;

export const deleteLocalFile = async (path: string) => URL.revokeObjectURL(path);

export class FileTooLargeError extends Error {}

/** Does nothing: browsers cache downloads by themselves. */
export const downloadToCache = async (): Promise<undefined> => undefined;

const openCache = async () => caches.open(`${await storagePrefix}kept-files`);
const toCacheKey = (name: string) => `/kept/${encodeURIComponent(name)}`;

/** Saves a copy of a file. Browsers allow this only on HTTPS pages. */
export async function saveFile(path: string, name: string): Promise<void> {
  await (await openCache()).put(toCacheKey(name), await fetch(path));
}

export async function findSavedFile(name: string): Promise<string | undefined> {
  if (!('caches' in window)) return undefined;
  const found = await (await openCache()).match(toCacheKey(name));
  return found && URL.createObjectURL(await found.blob());
}

export async function deleteSavedFile(name: string): Promise<void> {
  if ('caches' in window) await (await openCache()).delete(toCacheKey(name));
}
