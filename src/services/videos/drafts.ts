import { log } from '../../platform/log';
import { deleteSavedFile, findSavedFile, saveFile } from '../../platform/storage/localFiles';
import { appEvents } from '../appEvents';
import { createPerUserList, currentUserKey, type Owned } from '../session/perUserList';

const MAX_DRAFTS = 20;

/** The content of a post in the editor. */
export interface VideoContent {
  text: string;
  /** Paths of the files on this phone. */
  videoPath?: string;
  coverPath?: string;
  durationSeconds: number;
}

/** An unfinished post that is stored on this phone. */
export interface VideoDraft extends Owned {
  id: string;
  title: string;
  /** Names of the saved files. */
  videoPath?: string;
  coverPath?: string;
  durationSeconds: number;
  updatedAt: number;
}

/** The newest draft comes first. */
const list = createPerUserList<VideoDraft>('@life:video_drafts');

export const loadDrafts = list.read;

const getFileNames = ({ videoPath, coverPath }: VideoDraft) =>
  [videoPath, coverPath].filter((name) => name !== undefined);

async function deleteDraftFiles(drafts: VideoDraft[]): Promise<void> {
  for (const name of drafts.flatMap(getFileNames))
    await deleteSavedFile(name).catch((error: unknown) => log.warn('删除草稿文件失败:', error));
}

/**
 * Saves a draft and copies its files, because the phone may delete the picker's files. Throws an error if anything
 * can't be saved.
 *
 * Set `owner` if the draft belongs to a user who isn't signed in any more.
 */
export async function addDraft(
  { text, videoPath, coverPath, durationSeconds }: VideoContent,
  owner = currentUserKey(),
): Promise<void> {
  const now = Date.now();
  const id = `draft_${now}`;
  const draft: VideoDraft = {
    id,
    title: text.trim(),
    videoPath: videoPath && `${id}.mp4`,
    coverPath: coverPath && `${id}.jpg`,
    durationSeconds,
    updatedAt: now,
  };
  let oldest: VideoDraft[] = [];
  try {
    if (videoPath) await saveFile(videoPath, `${id}.mp4`);
    if (coverPath) await saveFile(coverPath, `${id}.jpg`);
    await list.change((drafts) => {
      oldest = drafts.slice(MAX_DRAFTS - 1);
      return [draft, ...drafts.slice(0, MAX_DRAFTS - 1)];
    }, owner);
  } catch (error) {
    await deleteDraftFiles([draft]);
    throw error;
  }
  await deleteDraftFiles(oldest);
  appEvents.emit('videoDraftKept');
}

export async function removeDraft(id: string): Promise<void> {
  const isRemoved = (draft: VideoDraft) => draft.id === id;
  let removed: VideoDraft[] = [];
  await list.change((drafts) => {
    removed = drafts.filter(isRemoved);
    return drafts.filter((draft) => !isRemoved(draft));
  });
  await deleteDraftFiles(removed);
}

/** Returns the content of a draft for the editor, or undefined if the draft has been deleted. */
export async function loadDraftContent(id: string): Promise<VideoContent | undefined> {
  const draft = (await loadDrafts()).find((each) => each.id === id);
  if (!draft) return undefined;
  return {
    text: draft.title,
    videoPath: draft.videoPath && (await findSavedFile(draft.videoPath)),
    coverPath: draft.coverPath && (await findSavedFile(draft.coverPath)),
    durationSeconds: draft.durationSeconds,
  };
}
