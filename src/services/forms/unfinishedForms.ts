import { log } from '../../platform/log';
import { unfinishedStorage } from '../../platform/storage/unfinishedStorage';
import { turns } from '../settle/turns';

const KEY = '@forms:unfinished';

/** More than people leave in the middle of at a time. */
const MOST_KEPT = 20;

/** What somebody had filled in, by person and form. The latest last. */
type Unfinished = Record<string, string>;

/** They have room of their own: whoever has begun to write to many people loses no form. */
const isChat = (place: string) => /"(c2c|group)_/.test(place);

const inTurn = turns();
let held: Unfinished | undefined;

/** Reads the storage once: nobody else writes it. */
async function read(): Promise<Unfinished> {
  try {
    return JSON.parse((await unfinishedStorage.getItem(KEY)) ?? '{}') as Unfinished;
  } catch (error) {
    log.warn('读取未完成的表单失败:', error);
    return {};
  }
}

async function write(forms: Unfinished): Promise<void> {
  held = forms;
  try {
    if (Object.keys(forms).length === 0) await unfinishedStorage.removeItem(KEY);
    else await unfinishedStorage.setItem(KEY, JSON.stringify(forms));
  } catch (error) {
    // They still hold for this run of the app.
    log.warn('保存未完成的表单失败:', error);
  }
}

/** Takes a form out, and puts `filledIn` in its place. Yields what stood there. */
const replace = (place: string, filledIn?: string) =>
  inTurn(async () => {
    held ??= await read();
    const { [place]: former, ...others } = held;
    if (former ?? filledIn) {
      const all = Object.entries(others);
      const isLike = ([each]: [string, string]) => isChat(each) === isChat(place);
      const kept = [...all.filter((each) => !isLike(each)), ...all.filter(isLike).slice(1 - MOST_KEPT)];
      await write(Object.fromEntries(filledIn ? [...kept, [place, filledIn]] : kept));
    }
    return former;
  });

/** Keeps forms that went without being sent or given up: the app was closed, or people left while they were sent. */
export const unfinishedForms = {
  keep: (place: string, filledIn: string) => replace(place, filledIn),
  /** For the form itself, which keeps it again when it goes. */
  take: (place: string) => replace(place),
  forgetAll: () =>
    inTurn(async () => {
      held ??= await read();
      if (Object.keys(held).length > 0) await write({});
    }),
};
