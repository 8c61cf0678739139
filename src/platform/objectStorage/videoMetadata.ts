import type { LocalFile } from '../storage/localFiles';

/**
 * A part of an MP4 file. The file consists of boxes, one after the other. Each has a length, a name of four letters,
 * and its content.
 */
interface Box {
  name: string;
  start: number;
  contentStart: number;
  end: number;
}

/** Name of the box (a part of an MP4 file) that describes the whole video. */
const MOVIE_BOX = 'moov';
/**
 * Names of the boxes (parts of an MP4 file) in which phones store when and where a video was taken, and with which
 * device.
 */
const METADATA_BOXES = ['udta', 'meta'];
/**
 * Maximum number of boxes (parts of an MP4 file) to read. No video has so many side by side: the limit ends the search
 * in files that aren't videos.
 */
const MAX_BOXES = 1000;

/**
 * Hides a video's metadata, such as the place where it was taken: the returned file contains empty boxes of the same
 * length instead. Any other file is returned unchanged.
 */
export async function withoutVideoMetadata(file: LocalFile): Promise<LocalFile> {
  const movieBox = (await readBoxes(file, 0, file.size)).find(({ name }) => name === MOVIE_BOX);
  const metadataBoxes = movieBox
    ? (await readBoxes(file, movieBox.contentStart, movieBox.end)).filter(({ name }) => METADATA_BOXES.includes(name))
    : [];
  if (metadataBoxes.length === 0) return file;
  return {
    ...file,
    read: async (start, end) => {
      const bytes = await file.read(start, end);
      const fill = (value: number, from: number, to: number) =>
        bytes.fill(value, Math.max(0, from - start), Math.max(0, to - start));
      for (const box of metadataBoxes) {
        [...'free'].forEach((letter, index) =>
          fill(letter.charCodeAt(0), box.start + 4 + index, box.start + 5 + index),
        );
        fill(0, box.contentStart, box.end);
      }
      return bytes;
    },
  };
}

/**
 * Returns the boxes (parts of an MP4 file) between `start` and `end`, up to the first one that is invalid. Stops after
 * the movie box, because the boxes after it aren't needed.
 */
async function readBoxes(file: LocalFile, start: number, end: number): Promise<Box[]> {
  const boxes: Box[] = [];
  while (start + 8 <= end && boxes.length < MAX_BOXES && boxes.at(-1)?.name !== MOVIE_BOX) {
    const head = await file.read(start, Math.min(start + 16, end));
    if (head.length < 8) break;
    const numbers = new DataView(head.buffer, head.byteOffset, head.length);
    const size32 = numbers.getUint32(0);
    const isLong = size32 === 1 && head.length === 16;
    const length = isLong ? numbers.getUint32(8) * 2 ** 32 + numbers.getUint32(12) : size32 || end - start;
    const contentStart = start + (isLong ? 16 : 8);
    if (contentStart > start + length || start + length > end) break;
    boxes.push({ name: String.fromCharCode(...head.subarray(4, 8)), start, contentStart, end: start + length });
    start += length;
  }
  return boxes;
}
