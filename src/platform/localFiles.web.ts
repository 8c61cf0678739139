import type { LocalFile } from './localFiles';

/** What a browser's picker gave: an address that only this page can read. */
export async function openLocalFile(path: string): Promise<LocalFile> {
  const blob = await (await fetch(path)).blob();
  return {
    size: blob.size,
    read: async (start, end) => new Uint8Array(await blob.slice(start, end).arrayBuffer()),
  };
}
