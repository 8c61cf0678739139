import type { SaveResult } from './album';

/** Browsers have no album, so the file is downloaded instead. */
export async function saveToAlbum(path: string): Promise<SaveResult> {
  const { type } = await (await fetch(path)).blob();
  const link = document.createElement('a');
  link.href = path;
  link.download = `lumora-${Date.now()}.${type.split('/')[1]?.split('+')[0] ?? 'png'}`;
  link.click();
  return 'saved';
}
