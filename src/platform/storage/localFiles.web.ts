import type { LocalFile } from './localFiles';

/** What a browser's picker gave: an address that only this page can read. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const blob = await (await fetch(path)).blob();
  return {
    size: blob.size,
    type: blob.type.split(';')[0],
    read: async (start, end) => new Uint8Array(await blob.slice(start, end).arrayBuffer()),
  };
}

/** A page reads every file where it is. */
export const copyToCache = async (path: string) => path;

export const deleteLocalFile = async (path: string) => URL.revokeObjectURL(path);

export class TooLarge extends Error {}

/** The browser keeps what it loads by itself. */
export const keepDownload = async (): Promise<undefined> => undefined;

const storage = () => caches.open('kept-files');
const kept = (name: string) => `/kept/${encodeURIComponent(name)}`;

/** Browsers keep files only for pages that came over HTTPS. */
export async function keepFile(path: string, name: string): Promise<void> {
  await (await storage()).put(kept(name), await fetch(path));
}

export async function keptFile(name: string): Promise<string | undefined> {
  if (!('caches' in window)) return undefined;
  const found = await (await storage()).match(kept(name));
  return found && URL.createObjectURL(await found.blob());
}

export async function deleteKeptFile(name: string): Promise<void> {
  if ('caches' in window) await (await storage()).delete(kept(name));
}
