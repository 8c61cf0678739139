/*
 * Saves, loads and removes drafts through the public functions, and checks that the video files on
 * disk follow the stored list. Storage is emptied before each test.
 */
import { File, Paths } from 'expo-file-system';

import { deleteLocalFile } from '../../platform/storage/localFiles';
import { storage } from '../../platform/storage/storage';
import { addDraft, loadDraftContent, loadDrafts, removeDraft } from './drafts';

const KEY = '@life:video_drafts';

/**
 * The file contains its own name, so a test can tell from the content which video was copied.
 */
function createVideoFile(name: string): string {
  const file = new File(Paths.cache, name);
  file.writeSync(new TextEncoder().encode(name));
  return file.uri;
}
const readFileText = async (path: string | undefined) => (path ? (await readFileContent(path)).toString() : undefined);
/**
 * `requireActual` reads the real disk even where the module is mocked. The prefix goes because
 * `readFile` expects a plain path in a string.
 */
const readFileContent = async (path: string) =>
  jest.requireActual('node:fs/promises').readFile(path.replace('file://', ''));

/** The id of a draft contains the time when it was saved, so each draft needs another time. */
let now = 1_700_000_000_000;
beforeEach(async () => {
  await storage.clear();
  jest.spyOn(Date, 'now').mockImplementation(() => (now += 1));
});

test('keeps the video of a draft after the phone has deleted the original file', async () => {
  const videoPath = createVideoFile('a.mp4');
  await addDraft({ text: ' 肠旺面 ', videoPath, durationSeconds: 4 });
  await deleteLocalFile(videoPath);
  const [draft] = await loadDrafts();
  const content = await loadDraftContent(draft!.id);
  expect(content).toMatchObject({ text: '肠旺面', durationSeconds: 4 });
  expect(await readFileText(content!.videoPath)).toBe('a.mp4');

  await removeDraft(draft!.id);
  expect(await loadDrafts()).toEqual([]);
  await expect(readFileContent(content!.videoPath!)).rejects.toThrow('ENOENT');
});

test('deletes the oldest draft when the user saves the twenty-first', async () => {
  await addDraft({ text: 'first', videoPath: createVideoFile('b.mp4'), durationSeconds: 1 });
  const [first] = await loadDrafts();
  // The path must be read now, because a draft that has dropped out of the list has no content to
  // load.
  const { videoPath } = (await loadDraftContent(first!.id))!;
  // The 20 saves run at the same time, so changes to the list must not overwrite each other. The
  // first draft is then number 21 and drops out.
  await Promise.all(Array.from({ length: 20 }, (_, index) => addDraft({ text: `${index}`, durationSeconds: 0 })));
  const drafts = await loadDrafts();
  expect(drafts).toHaveLength(20);
  expect(drafts.map(({ title }) => title)).not.toContain('first');
  await expect(readFileContent(videoPath!)).rejects.toThrow('ENOENT');
});

test("keeps the existing drafts if they can't be read while a new one is saved", async () => {
  await addDraft({ text: 'kept', durationSeconds: 0 });
  // Only one read fails. If it were taken for an empty list, the save would erase "kept".
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('busy'));
  await addDraft({ text: 'new', durationSeconds: 0 });
  expect((await loadDrafts()).map(({ title }) => title)).toEqual(['new', 'kept']);
});

// The cases are JSON that isn't a list, text that isn't JSON, and a list whose entry isn't a
// draft.
test.each(['{"a":1}', 'nonsense', '[null]'])('shows no drafts if the stored list is damaged: %s', async (damaged) => {
  await storage.setItem(KEY, damaged);
  expect(await loadDrafts()).toEqual([]);
});
