import { log } from '../../platform/log';
import { deleteSavedFile, findSavedFile, saveFile } from '../../platform/storage/localFiles';
import { appEvents } from '../appEvents';
import { createPerUserList, currentOwner, type Owned } from '../session/perUserList';

const MOST_DRAFTS = 20;

/** What the editor holds of a post. */
export interface VideoContent {
  text: string;
  /** Where the files lie on this phone. */
  videoPath?: string;
  coverPath?: string;
  durationSeconds: number;
}

/** A post that isn't finished. */
export interface VideoDraft extends Owned {
  id: string;
  title: string;
  /** The names of the kept files. Drafts of earlier versions have the path that the picker gave. */
  videoPath?: string;
  coverPath?: string;
  durationSeconds: number;
  updatedAt: number;
}

/** Newest first. */
const list = createPerUserList<VideoDraft>('@life:video_drafts');

export const readDrafts = list.read;

const filesOf = ({ videoPath, coverPath }: VideoDraft) => [videoPath, coverPath].filter((name) => name !== undefined);

const isKept = (name: string) => !name.includes('/');

async function forgetFiles(drafts: VideoDraft[]): Promise<void> {
  for (const name of drafts.flatMap(filesOf).filter(isKept))
    await deleteSavedFile(name).catch((error: unknown) => log.warn('删除草稿文件失败:', error));
}

/**
 * Copies the files, too: the picker's lie where the phone clears up. Fails when anything can't be kept. `owner` is for what
 * somebody else has left behind.
 */
export async function addDraft(
  { text, videoPath, coverPath, durationSeconds }: VideoContent,
  owner = currentOwner(),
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
      oldest = drafts.slice(MOST_DRAFTS - 1);
      return [draft, ...drafts.slice(0, MOST_DRAFTS - 1)];
    }, owner);
  } catch (error) {
    await forgetFiles([draft]);
    throw error;
  }
  await forgetFiles(oldest);
  appEvents.emit('videoDraftKept');
}

export async function removeDraft(id: string): Promise<void> {
  const isMeant = (draft: VideoDraft) => draft.id === id;
  let removed: VideoDraft[] = [];
  await list.change((drafts) => {
    removed = drafts.filter(isMeant);
    return drafts.filter((draft) => !isMeant(draft));
  });
  await forgetFiles(removed);
}

/** What a draft holds, ready for the editor; nothing when it is gone. */
export async function openDraft(id: string): Promise<VideoContent | undefined> {
  const draft = (await readDrafts()).find((each) => each.id === id);
  if (!draft) return undefined;
  const find = async (name?: string) => (name && isKept(name) ? findSavedFile(name) : name);
  return {
    text: draft.title ?? '',
    videoPath: await find(draft.videoPath),
    coverPath: await find(draft.coverPath),
    durationSeconds: Math.max(0, Number(draft.durationSeconds) || 0),
  };
}
