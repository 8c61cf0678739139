import { useState } from 'react';

import type { ApiResult } from '../../api/core/ApiResult';
import type { Id } from '../../api/core/fields';
import { usePagedList, type PagedListState } from '../../hooks/usePagedList';

export interface KeptList<T> extends PagedListState<T> {
  /** It is being looked up for this visit; the items are those of the last one, if there was one. */
  lookingUp: boolean;
  /** These are gone, whatever an answer says that was on its way before. */
  forget: (ids: Id[]) => void;
  /** Begins anew, as at the first time. */
  startOver: () => void;
}

interface Options {
  /** Names what is listed. */
  key?: string;
  /** It doesn't belong to an account. */
  guests?: boolean;
  /** Only so many are ever asked for. */
  most?: number;
}

/** What somebody has kept, in one piece, looked up each time that people come to the screen. */
export function useKeptList<T extends { id: Id }>(
  load: () => Promise<ApiResult<T[]>>,
  { key = '', guests, most }: Options = {},
): KeptList<T> {
  const [gone, setGone] = useState<ReadonlySet<Id>>(new Set());
  const [asked, setAsked] = useState(0);
  const [round, setRound] = useState(0);

  const loadAll = async () => {
    setAsked((before) => before + 1);
    const { data, ...answer } = await load().finally(() => setAsked((before) => before - 1));
    return { ...answer, data: data && { list: data, has_more: false } };
  };
  const list = usePagedList(loadAll, { keyOf: ({ id }) => String(id), key: `${key} ${round}`, guests });

  return {
    ...list,
    // Behind a full list there may be more, so that nobody can say that this is all.
    more: list.items.length === most,
    items: list.items.filter(({ id }) => !gone.has(id)),
    lookingUp: !list.signedOut && (list.phase === 'loading' || (asked > 0 && !list.refreshing)),
    forget: (ids) => setGone((before) => new Set([...before, ...ids])),
    startOver: () => setRound((before) => before + 1),
  };
}
