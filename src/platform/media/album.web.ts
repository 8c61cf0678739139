import type { Saved } from './album';

/** A browser has no album: the picture is downloaded. */
export async function saveToAlbum(path: string): Promise<Saved> {
  const { type } = await (await fetch(path)).blob();
  const link = document.createElement('a');
  link.href = path;
  link.download = `lumora-${Date.now()}.${type.split('/')[1]?.split('+')[0] ?? 'png'}`;
  link.click();
  return 'saved';
}
