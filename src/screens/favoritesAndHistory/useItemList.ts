import { useRef, useState } from 'react';

import type { ApiResult } from '../../api/core/ApiResult';
import type { Id } from '../../api/core/fields';
import { usePagedList, type PagedListState } from '../../hooks/usePagedList';

export interface ItemList<T> extends PagedListState<T> {
  /**
   * Whether the list is loading, except after a pull to refresh, which has its own spinner. `items` still contains the
   * old items.
   */
  isLoading: boolean;
  /** Removes items from the list, even if a response that is still on its way contains them. */
  removeItems: (ids: Id[]) => void;
  /** Items that are being removed. Their rows are half transparent until the server has responded. */
  removingIds: ReadonlySet<Id>;
  runWhileRemoving: <Result>(ids: Id[], work: () => Promise<Result>) => Promise<Result>;
  /** Empties the list and loads it again. */
  startOver: () => void;
}

interface Options {
  /** Identifies the list, such as the selected filter. */
  key?: string;
  loadWhenSignedOut?: boolean;
  /** Set this if the server responds with an error when the user has no items yet. The list is then shown as empty. */
  whenRefused?: 'none';
  /** The server sends at most this many items. */
  maxItems?: number;
}

const NONE: ReadonlySet<Id> = new Set();

/** Loads a whole list at once, each time the user opens the screen. */
export function useItemList<T extends { id: Id }>(
  load: () => Promise<ApiResult<T[]>>,
  { key = '', loadWhenSignedOut, whenRefused, maxItems }: Options = {},
): ItemList<T> {
  const [removingIds, setRemovingIds] = useState<ReadonlySet<Id>>(NONE);
  /**
   * Number of the latest load. Older loads don't count as loading, because an outdated request may take long to fail.
   */
  const loadCount = useRef(0);
  const [runningLoad, setRunningLoad] = useState<number>();
  const [restartCount, setRestartCount] = useState(0);

  const loadAll = async () => {
    const loadNumber = (loadCount.current += 1);
    setRunningLoad(loadNumber);
    const { data, ...response } = await load().finally(() =>
      setRunningLoad((newest) => (newest === loadNumber ? undefined : newest)),
    );
    return { ...response, data: data && { list: data, has_more: false } };
  };
  const list = usePagedList({ key, restartCount }, loadAll, {
    keyOf: ({ id }) => String(id),
    loadWhenSignedOut,
    whenRefused,
  });

  return {
    ...list,
    // If the list is full, the server may have more items, so don't tell the user that this is all.
    hasNextPage: list.items.length === maxItems,
    isLoading: !list.isSignedOut && (list.phase === 'loading' || (runningLoad !== undefined && !list.refreshing)),
    removeItems: (ids) => list.updateRows((item) => (ids.includes(item.id) ? undefined : item)),
    removingIds,
    runWhileRemoving: (ids, work) => {
      setRemovingIds((others) => new Set([...others, ...ids]));
      return work().finally(() => setRemovingIds((all) => new Set([...all].filter((id) => !ids.includes(id)))));
    },
    startOver: () => setRestartCount((before) => before + 1),
  };
}
