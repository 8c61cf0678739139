import type { LocalFile } from './localFiles';

/** What a browser's picker gave: an address that only this page can read. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const blob = await (await fetch(path)).blob();
  return {
    size: blob.size,
    read: async (start, end) => new Uint8Array(await blob.slice(start, end).arrayBuffer()),
  };
}

/** A page reads every file where it is. */
export const copyToCache = async (path: string) => path;

export const deleteLocalFile = async (path: string) => URL.revokeObjectURL(path);

/** The browser keeps what it loads by itself. */
export const keepDownload = async (): Promise<undefined> => undefined;
