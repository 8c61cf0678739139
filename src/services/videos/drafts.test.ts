import { File, Paths } from 'expo-file-system';

import { deleteLocalFile } from '../../platform/storage/localFiles';
import { storage } from '../../platform/storage/storage';
import { addDraft, openDraft, readDrafts, removeDraft } from './drafts';

const KEY = '@life:video_drafts';

function film(name: string): string {
  const file = new File(Paths.cache, name);
  file.writeSync(new TextEncoder().encode(name));
  return file.uri;
}
const wordsIn = async (path: string | undefined) => (path ? (await fetchFile(path)).toString() : undefined);
const fetchFile = async (path: string) => jest.requireActual('node:fs/promises').readFile(path.replace('file://', ''));

/** Drafts bear the time at which they were saved. */
let now = 1_700_000_000_000;
beforeEach(async () => {
  await storage.clear();
  jest.spyOn(Date, 'now').mockImplementation(() => (now += 1));
});

test('a draft keeps its video when the phone has cleared up after the picker, until it is deleted', async () => {
  const videoPath = film('a.mp4');
  await addDraft({ text: ' 肠旺面 ', videoPath, durationSeconds: 4 });
  await deleteLocalFile(videoPath);
  const [draft] = await readDrafts();
  const content = await openDraft(draft!.id);
  expect(content).toMatchObject({ text: '肠旺面', durationSeconds: 4 });
  expect(await wordsIn(content!.videoPath)).toBe('a.mp4');

  await removeDraft(draft!.id);
  expect(await readDrafts()).toEqual([]);
  await expect(fetchFile(content!.videoPath!)).rejects.toThrow('ENOENT');
});

test('the twenty-first draft pushes out the oldest, with its file', async () => {
  await addDraft({ text: 'first', videoPath: film('b.mp4'), durationSeconds: 1 });
  const [first] = await readDrafts();
  const { videoPath } = (await openDraft(first!.id))!;
  await Promise.all(Array.from({ length: 20 }, (_, index) => addDraft({ text: `${index}`, durationSeconds: 0 })));
  const drafts = await readDrafts();
  expect(drafts).toHaveLength(20);
  expect(drafts.map(({ title }) => title)).not.toContain('first');
  await expect(fetchFile(videoPath!)).rejects.toThrow('ENOENT');
});

test('a list that can’t be read is not taken for an empty one', async () => {
  await addDraft({ text: 'kept', durationSeconds: 0 });
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('busy'));
  await expect(addDraft({ text: 'new', durationSeconds: 0 })).rejects.toThrow('busy');
  expect((await readDrafts()).map(({ title }) => title)).toEqual(['kept']);
});

test.each(['{"a":1}', 'nonsense', '[null]'])('a damaged list is an empty one: %s', async (damaged) => {
  await storage.setItem(KEY, damaged);
  expect(await readDrafts()).toEqual([]);
});

test('a draft of an earlier version still leads to the file that the picker gave', async () => {
  const draft = { id: 'draft_1', title: '', videoPath: '/cache/film.mp4', durationSeconds: 3, updatedAt: 1 };
  await storage.setItem(KEY, JSON.stringify([draft]));
  expect((await openDraft('draft_1'))?.videoPath).toBe('/cache/film.mp4');
});
