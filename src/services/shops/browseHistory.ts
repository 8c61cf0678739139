import { readRows, type Id } from '../../api/core/fields';
import { storage } from '../../platform/storage/storage';
import { turns } from '../settle/turns';

const HISTORY_KEY = '@life:browse_history';
const MOST_ENTRIES = 300;

/** A shop or a video that was looked at on this phone. */
export interface HistoryItem {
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
export async function getHistoryList(): Promise<HistoryItem[]> {
  try {
    return readRows(JSON.parse((await storage.getItem(HISTORY_KEY)) || '[]') as HistoryItem[]);
  } catch {
    return [];
  }
}

const inTurn = turns();

/** One change after the other, so that none is lost when two come at once. */
const change = (edit: (list: HistoryItem[]) => HistoryItem[]) =>
  inTurn(async () => storage.setItem(HISTORY_KEY, JSON.stringify(edit(await getHistoryList()))));

export function addHistoryItem(entry: Omit<HistoryItem, 'id' | 'viewedAt'>): Promise<void> {
  const viewedAt = new Date().toISOString();
  const item = { ...entry, id: `${entry.itemId}_${viewedAt}`, viewedAt };
  const isOther = (each: HistoryItem) => each.type !== entry.type || each.itemId !== entry.itemId;
  return change((list) => [item, ...list.filter(isOther)].slice(0, MOST_ENTRIES));
}

export const removeHistoryItem = (id: string) => change((list) => list.filter((each) => each.id !== id));

export const clearHistory = () => change(() => []);
