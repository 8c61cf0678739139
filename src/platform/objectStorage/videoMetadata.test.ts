/*
 * Builds tiny MP4 files from nested boxes and checks that `withoutVideoMetadata` blanks the
 * location and keeps all other bytes. Each film is built twice, with `noted` and with `empty`, so
 * the second is the expected result of the first. `read` also counts the bytes that the search
 * needs, which shows that it skips the pictures.
 */
import { withoutVideoMetadata } from './videoMetadata';

const box = (name: string, ...content: (Buffer | string)[]): Buffer => {
  const head = Buffer.alloc(8);
  const whole = Buffer.concat([head, ...content.map((each) => Buffer.from(each))]);
  whole.writeUInt32BE(whole.length);
  whole.write(name, 4);
  return whole;
};
/** Creates a box whose length has 64 bits, as in videos of many gigabytes. */
const longBox = (name: string, content: string): Buffer => {
  const whole = box(name, Buffer.alloc(8), content);
  // A 1 in the short length field means that the real length follows the name in 64 bits. Only the
  // lower half is written, at byte 12, and the upper half stays 0.
  whole.writeUInt32BE(1);
  whole.writeUInt32BE(whole.length, 12);
  return whole;
};
/** Creates a box without a length, which reaches to the end of the file. */
const openBox = (name: string, ...content: Buffer[]): Buffer => {
  const whole = box(name, ...content);
  whole.writeUInt32BE(0);
  return whole;
};

const PLACE = '+26.6505+106.6262/';
const noted = (name: string) => box(name, PLACE);
/**
 * Has the same 18 bytes of content as `noted`, because a different length would shift all later
 * boxes.
 */
const empty = () => box('free', Buffer.alloc(PLACE.length));
/**
 * Contains the names as plain text, which would mislead a search that scans bytes instead of
 * jumping from box to box.
 */
const picture = box('mdat', 'moov udta'.repeat(500));
const track = box('trak', box('tkhd', 'turned by 90°'));

/**
 * Reads a file in pieces that are shorter than its metadata. `lookedAt` is the number of bytes that were read before,
 * to find the metadata.
 */
async function read(bytes: Buffer) {
  let looked = 0;
  const file = await withoutVideoMetadata({
    size: bytes.length,
    read: async (start, end) => {
      looked += end - start;
      // Copies the bytes, because the returned file overwrites what it reads and would otherwise
      // change the test's own input.
      return new Uint8Array(bytes.subarray(start, end));
    },
  });
  // Must be taken before the loop below, whose reads raise the same counter.
  const lookedAt = looked;
  const pieces: Uint8Array[] = [];
  // Pieces of 7 bytes are shorter than a header, so some borders fall inside names and contents.
  for (let start = 0; start < file.size; start += 7)
    pieces.push(await file.read(start, Math.min(start + 7, file.size)));
  return { result: Buffer.concat(pieces), lookedAt };
}

test.each<[string, (note: (name: string) => Buffer) => Buffer[]]>([
  [
    'at the beginning of the file',
    (note) => [box('ftyp'), box('moov', box('mvhd'), note('udta'), track, note('meta')), picture],
  ],
  ['after the pictures', (note) => [box('ftyp'), box('wide'), picture, box('moov', track, note('meta'))]],
  ['after a very long video', (note) => [longBox('mdat', 'x'.repeat(5000)), box('moov', note('udta'), track)]],
  ['without a length, up to the end of the file', (note) => [picture, openBox('moov', track, note('udta'))]],
])('removes only the location from a video: metadata %s', async (_where, film) => {
  const { result, lookedAt } = await read(Buffer.concat(film(noted)));
  expect(result.toString()).toBe(Buffer.concat(film(empty)).toString());
  expect(lookedAt).toBeLessThan(200);
});

test('removes the location without changing the length of the metadata', async () => {
  const { result } = await read(box('moov', longBox('udta', PLACE), track));
  const expected = longBox('free', '\0'.repeat(PLACE.length));
  expect(result.toString()).toBe(box('moov', expected, track).toString());
});

const cut = (whole: Buffer, length: number) => whole.subarray(0, whole.length - length);

test.each<[string, Buffer]>([
  ['photo', Buffer.from('ffd8ffe000104a46494600010100', 'hex')],
  ['empty file', Buffer.alloc(0)],
  ['only zeros', Buffer.alloc(100)],
  ['box that is shorter than its header', Buffer.concat([Buffer.from([0, 0, 0, 4]), noted('moov')])],
  ['video that is cut off', cut(box('moov', noted('udta')), 3)],
  ['metadata that is longer than the video', box('moov', cut(noted('udta'), 3))],
  ['pictures that look like metadata', box('mdat', box('moov', noted('udta')))],
  ['too many boxes', Buffer.concat([...Array.from({ length: 5000 }, () => box('free')), box('moov', noted('udta'))])],
])("doesn't change a file without a readable location: %s", async (_what, bytes) => {
  const { result, lookedAt } = await read(bytes);
  expect(result.equals(bytes)).toBe(true);
  // Each header takes up to 16 bytes: stopping after 1000 boxes costs 16,000, while all 5000 would
  // cost 80,000.
  expect(lookedAt).toBeLessThan(20_000);
});
