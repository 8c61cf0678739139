import { readRows, type Id } from '../../api/core/fields';
import { storage } from '../../platform/storage/storage';
import { presentOwner, sortByOwner, type Owned } from '../session/owned';
import { turns } from '../settle/turns';

const HISTORY_KEY = '@life:browse_history';
const MOST_ENTRIES = 300;

/** A shop or a video that was looked at on this phone. */
export interface HistoryItem extends Owned {
  id: string;
  type: 'shop' | 'video';
  itemId: Id;
  name: string;
  image: string;
  /** When it was last looked at, in UTC. */
  viewedAt: string;
  sales?: number;
  /** In kilometres. */
  distance?: Id;
  rating?: number;
  author?: string;
  likes?: number;
  duration?: string;
  comments?: number;
}

/** Newest first, without entries that can't be read. */
async function readAll(): Promise<HistoryItem[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(HISTORY_KEY)) || '[]') as HistoryItem[]);
  } catch {
    return [];
  }
}

const inTurn = turns();

/** One change after the other, so that none is lost when two come at once. */
const change = (edit: (list: HistoryItem[]) => HistoryItem[]) =>
  inTurn(async () => {
    const { own, others } = sortByOwner(await readAll());
    await storage.setItem(HISTORY_KEY, JSON.stringify([...edit(own), ...others]));
  });

/** What the present person has looked at. */
export const getHistoryList = async (): Promise<HistoryItem[]> => sortByOwner(await readAll()).own;

export function addHistoryItem(entry: Omit<HistoryItem, 'id' | 'viewedAt'>): Promise<void> {
  const viewedAt = new Date().toISOString();
  const item = { ...entry, id: `${entry.itemId}_${viewedAt}`, viewedAt, owner: presentOwner() };
  const isOther = (each: HistoryItem) => each.type !== entry.type || each.itemId !== entry.itemId;
  return change((list) => [item, ...list.filter(isOther)].slice(0, MOST_ENTRIES));
}

export const removeHistoryItem = (id: string) => change((list) => list.filter((each) => each.id !== id));

export const clearHistory = () => change(() => []);
