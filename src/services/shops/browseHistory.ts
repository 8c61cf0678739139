import type { Id, Numeric } from '../../api/core/fields';
import { createPerUserList, type Owned } from '../session/perUserList';

const MAX_ENTRIES = 300;

/** A shop or a video that the user has viewed on this phone. */
export interface HistoryItem extends Owned {
  id: string;
  type: 'shop' | 'video';
  itemId: Id;
  name: string;
  image: string;
  /** The time of the last view, in UTC. */
  viewedAt: string;
  sales?: number;
  /** In kilometres. */
  distance?: Id;
  rating?: number;
  author?: string;
  likes?: Numeric;
  duration?: string;
  comments?: number;
}

/** The newest entry comes first. */
const history = createPerUserList<HistoryItem>('@life:browse_history');

/** Returns the history of the signed-in user, or an empty list if it can't be read. */
export const getHistoryList = () => history.read().catch(() => []);

export function addHistoryItem(entry: Omit<HistoryItem, 'id' | 'viewedAt'>): Promise<void> {
  const viewedAt = new Date().toISOString();
  const item = { ...entry, id: `${entry.itemId}_${viewedAt}`, viewedAt };
  const isOther = (each: HistoryItem) => each.type !== entry.type || each.itemId !== entry.itemId;
  return history.change((list) => [item, ...list.filter(isOther)].slice(0, MAX_ENTRIES));
}

export const removeHistoryItem = (id: string) => history.change((list) => list.filter((each) => each.id !== id));

export const clearHistory = () => history.change(() => []);
