import { log } from '../../platform/log';
import { unfinishedStorage } from '../../platform/storage/unfinishedStorage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

const KEY = '@forms:unfinished';

/** More than people leave in the middle of at a time. Whoever has begun to write to many people loses no form for it. */
const MOST_OF_A_KIND = 20;

/** What somebody had filled in, by person, kind and what it was about. The latest last. */
type Unfinished = Record<string, string>;

/** They wait for their writer, whoever signs out meanwhile. */
const HALF_MESSAGES = ['chat', 'customer service'];

const kindOf = (place: string) => (JSON.parse(place) as string[])[1];

const runInOrder = createSerialQueue();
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
const replace = (place: string, filledIn = '') =>
  runInOrder(async () => {
    held ??= await read();
    const { [place]: former = '', ...others } = held;
    if (former !== filledIn) {
      const all = Object.entries(others);
      const alike = all.filter(([each]) => kindOf(each) === kindOf(place));
      const kept = all.filter((each) => !alike.slice(0, 1 - MOST_OF_A_KIND).includes(each));
      await write(Object.fromEntries(filledIn ? [...kept, [place, filledIn]] : kept));
    }
    return former;
  });

/** Keeps forms that went without being sent or given up: the app was closed, or people left while they were sent. */
export const unfinishedForms = {
  /** Nothing filled in is nothing to keep. */
  keep: (place: string, filledIn: string) => replace(place, filledIn),
  take: (place: string) => replace(place),
  forgetAll: () =>
    runInOrder(async () => {
      held ??= await read();
      const messages = Object.entries(held).filter(([place]) => HALF_MESSAGES.includes(kindOf(place)!));
      if (messages.length < Object.keys(held).length) await write(Object.fromEntries(messages));
    }),
};
