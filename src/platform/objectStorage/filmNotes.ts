import type { LocalFile } from '../storage/localFiles';

/** A film is made of boxes, one after the other: each has a length, a name of four letters, and what lies in it. */
interface Box {
  name: string;
  start: number;
  content: number;
  end: number;
}

/** Tells of the whole film. */
const FILM = 'moov';
/** Where phones note in it when and where it was taken, and with what. */
const NOTES = ['udta', 'meta'];
/** No film has so many side by side. */
const MOST_BOXES = 1000;

/**
 * Reads a film as if its notes were empty room of the same length: everything else stays where it is, and each reading
 * yields the same. Any other file is read as it is.
 */
export async function withoutNotes(file: LocalFile): Promise<LocalFile> {
  const film = (await boxesIn(file, 0, file.size)).find(({ name }) => name === FILM);
  const notes = film ? (await boxesIn(file, film.content, film.end)).filter(({ name }) => NOTES.includes(name)) : [];
  if (notes.length === 0) return file;
  return {
    ...file,
    read: async (start, end) => {
      const bytes = await file.read(start, end);
      const fill = (value: number, from: number, to: number) =>
        bytes.fill(value, Math.max(0, from - start), Math.max(0, to - start));
      for (const note of notes) {
        [...'free'].forEach((letter, index) =>
          fill(letter.charCodeAt(0), note.start + 4 + index, note.start + 5 + index),
        );
        fill(0, note.content, note.end);
      }
      return bytes;
    },
  };
}

/** As far as they make sense; nobody needs those behind the film's own. */
async function boxesIn(file: LocalFile, start: number, end: number): Promise<Box[]> {
  const boxes: Box[] = [];
  while (start + 8 <= end && boxes.length < MOST_BOXES && boxes.at(-1)?.name !== FILM) {
    const head = await file.read(start, Math.min(start + 16, end));
    if (head.length < 8) break;
    const numbers = new DataView(head.buffer, head.byteOffset, head.length);
    const short = numbers.getUint32(0);
    const isLong = short === 1 && head.length === 16;
    const length = isLong ? numbers.getUint32(8) * 2 ** 32 + numbers.getUint32(12) : short || end - start;
    const content = start + (isLong ? 16 : 8);
    if (content > start + length || start + length > end) break;
    boxes.push({ name: String.fromCharCode(...head.subarray(4, 8)), start, content, end: start + length });
    start += length;
  }
  return boxes;
}
