import { log } from '../../platform/log';
import { deleteKeptFile, keepFile, keptFile } from '../../platform/storage/localFiles';
import { storage } from '../../platform/storage/storage';
import { appEvents } from '../appEvents';
import { presentOwner, sortByOwner, type Owned } from '../session/owned';
import { turns } from '../settle/turns';

const DRAFTS_KEY = '@life:video_drafts';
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

const inTurn = turns();

const filesOf = ({ videoPath, coverPath }: VideoDraft) => [videoPath, coverPath].filter((name) => name !== undefined);

const isKept = (name: string) => !name.includes('/');

async function readAll(): Promise<VideoDraft[]> {
  // Only what was stored may count as nothing: when it can't be read, the next save would delete all drafts.
  const stored = (await storage.getItem(DRAFTS_KEY)) || '[]';
  try {
    const drafts: unknown = JSON.parse(stored);
    return Array.isArray(drafts) ? drafts.filter((each) => typeof each?.id === 'string') : [];
  } catch {
    return [];
  }
}

const write = (drafts: VideoDraft[]) => storage.setItem(DRAFTS_KEY, JSON.stringify(drafts));

async function forgetFiles(drafts: VideoDraft[]): Promise<void> {
  for (const name of drafts.flatMap(filesOf).filter(isKept))
    await deleteKeptFile(name).catch((error: unknown) => log.warn('删除草稿文件失败:', error));
}

/** Newest first. */
export const readDrafts = (): Promise<VideoDraft[]> => inTurn(async () => sortByOwner(await readAll()).own);

/**
 * Copies the files, too: the picker's lie where the phone clears up. Fails when anything can't be kept. `owner` is for what
 * somebody else has left behind.
 */
export const addDraft = (
  { text, videoPath, coverPath, durationSeconds }: VideoContent,
  owner = presentOwner(),
): Promise<void> =>
  inTurn(async () => {
    const { own: drafts, others } = sortByOwner(await readAll(), owner);
    const now = Date.now();
    const id = `draft_${now}`;
    const draft: VideoDraft = {
      id,
      title: text.trim(),
      videoPath: videoPath && `${id}.mp4`,
      coverPath: coverPath && `${id}.jpg`,
      durationSeconds,
      updatedAt: now,
      owner,
    };
    try {
      if (videoPath) await keepFile(videoPath, `${id}.mp4`);
      if (coverPath) await keepFile(coverPath, `${id}.jpg`);
      await write([draft, ...drafts.slice(0, MOST_DRAFTS - 1), ...others]);
    } catch (error) {
      await forgetFiles([draft]);
      throw error;
    }
    await forgetFiles(drafts.slice(MOST_DRAFTS - 1));
    appEvents.emit('videoDraftKept');
  });

export const removeDraft = (id: string): Promise<void> =>
  inTurn(async () => {
    const drafts = await readAll();
    const isMeant = (draft: VideoDraft) => draft.id === id;
    await write(drafts.filter((draft) => !isMeant(draft)));
    await forgetFiles(drafts.filter(isMeant));
  });

/** What a draft holds, ready for the editor; nothing when it is gone. */
export async function openDraft(id: string): Promise<VideoContent | undefined> {
  const draft = (await readDrafts()).find((each) => each.id === id);
  if (!draft) return undefined;
  const find = async (name?: string) => (name && isKept(name) ? keptFile(name) : name);
  return {
    text: draft.title ?? '',
    videoPath: await find(draft.videoPath),
    coverPath: await find(draft.coverPath),
    durationSeconds: Math.max(0, Number(draft.durationSeconds) || 0),
  };
}
