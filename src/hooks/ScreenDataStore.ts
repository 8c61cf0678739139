import { createStore } from 'zustand/vanilla';

import { meansNotFound, REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { isAfterLastChange, lastChangeAt, mayLackChange } from '../api/core/lastChange';
import { isOlderThan } from './useOnAppReturn';

interface DataState<T> {
  /** The newest data. It stays while a reload is running or has failed. */
  data?: T;
  /** The newest data as the server sent it, without the user's changes in `pendingChanges`. */
  serverData?: T;
  /** Error message of the latest load, if it failed. */
  failure?: string;
  /**
   * Whether the server has answered that this data doesn't exist, or no longer exists. An error such as "system busy"
   * doesn't set this.
   */
  isNotFound?: boolean;
}

interface PendingChange<T> {
  update: (data: T) => T;
  /** Number of the newest request when the user made this change. */
  loadNumber: number;
  /** When the user last changed something on the server, usually by this change. */
  changedAt: number;
}

/**
 * Data that was requested less than a second ago isn't loaded again when another screen opens. The user can't have
 * changed it elsewhere so quickly.
 */
const FRESH_MS = 1000;

/**
 * Loads data from the server and keeps it for the components that show it. Once there is data, late responses to older
 * requests are ignored.
 */
export class ScreenDataStore<T> {
  readonly state = createStore<DataState<T>>(() => ({}));
  /** When the latest request was sent, or 0 if it failed. */
  requestedAt = 0;

  private loadCount = 0;
  private pendingChanges: PendingChange<T>[] = [];

  async load(request: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
    const loadNumber = (this.loadCount += 1);
    const requestedAt = (this.requestedAt = Date.now());
    const response = await request();
    // On a slow network, show the first data that arrives, even if a newer request is already running.
    const isFirst = this.state.getState().data === undefined && response.success && response.data !== undefined;
    if ((loadNumber === this.loadCount || isFirst) && !response.requiresLogin)
      this.applyResponse(response, loadNumber, requestedAt);
    return response;
  }

  private applyResponse(response: ApiResult<T>, loadNumber: number, requestedAt: number): void {
    const { success, data } = response;
    // A response without data counts as a failure.
    if (success && data !== undefined) {
      // The server may have answered with data from before the user's latest changes: apply those changes again. Older
      // changes are part of the response.
      this.pendingChanges = this.pendingChanges.filter(
        (each) => each.loadNumber >= loadNumber || mayLackChange(each.changedAt, requestedAt),
      );
      return this.state.setState(
        { data: this.pendingChanges.reduce<T>((now, { update }) => update(now), data), serverData: data },
        true,
      );
    }
    // A failed request doesn't count as fresh, so the next screen may load again at once.
    this.requestedAt = 0;
    const failure = (!success && response.message) || REQUEST_FAILED_MESSAGE;
    // Once the server has said that the data doesn't exist, a later error such as "system busy" doesn't reset
    // `isNotFound`.
    this.state.setState(({ isNotFound }) => ({ failure, isNotFound: isNotFound || meansNotFound(response) }));
  }

  /**
   * Loads the data unless it is fresh: another component may just have loaded it. Data from before the user's last
   * change isn't fresh.
   */
  async loadUnlessFresh(request: () => Promise<ApiResult<T>>, freshMs = FRESH_MS): Promise<void> {
    if (isOlderThan(this.requestedAt, freshMs) || !isAfterLastChange(this.requestedAt)) await this.load(request);
  }

  setData(update: (data: T) => T): void {
    this.pendingChanges.push({ update, loadNumber: this.loadCount, changedAt: lastChangeAt() });
    const { data, serverData } = this.state.getState();
    if (data !== undefined) this.state.setState({ data: update(data), serverData }, true);
  }

  /**
   * Removes the error message if no data has ever arrived, so that the screen shows its skeleton again during a retry.
   */
  clearFailedFirstLoad(): void {
    if (this.state.getState().data === undefined) this.state.setState({}, true);
  }
}

let storesOwner: string | null = null;
const sharedStores = new Map<string, unknown>();

/**
 * Returns the store that all screens share under this key, and creates it if necessary. If the user has changed or
 * signed out, clears all stores first.
 */
export function getSharedStore<T>(userKey: string | null, key: string): ScreenDataStore<T> {
  if (userKey !== storesOwner) sharedStores.clear();
  storesOwner = userKey;
  if (!sharedStores.has(key)) sharedStores.set(key, new ScreenDataStore<T>());
  return sharedStores.get(key) as ScreenDataStore<T>;
}
