import { useRef, useState } from 'react';

import type { ApiResult } from '../../api/core/ApiResult';
import type { Id } from '../../api/core/fields';
import { usePagedList, type PagedListState } from '../../hooks/usePagedList';

export interface KeptList<T> extends PagedListState<T> {
  /** It is being looked up for this visit; the items are those of the last one, if there was one. */
  lookingUp: boolean;
  /** These are gone, whatever an answer says that was on its way before. */
  forget: (ids: Id[]) => void;
  /** They are being removed: their rows stand back until the platform has heard of it. */
  leaving: ReadonlySet<Id>;
  whileLeaving: <Result>(ids: Id[], work: () => Promise<Result>) => Promise<Result>;
  /** Begins anew, as at the first time. */
  startOver: () => void;
}

interface Options {
  /** Names what is listed. */
  key?: string;
  /** It doesn't belong to an account. */
  guests?: boolean;
  /** As in `usePagedList`. */
  refused?: 'none';
  /** Only so many are ever asked for. */
  most?: number;
}

const NONE: ReadonlySet<Id> = new Set();

/** What somebody has kept, in one piece, looked up each time that people come to the screen. */
export function useKeptList<T extends { id: Id }>(
  load: () => Promise<ApiResult<T[]>>,
  { key = '', guests: loadWhenSignedOut, refused: whenRefused, most }: Options = {},
): KeptList<T> {
  const [leaving, setLeaving] = useState<ReadonlySet<Id>>(NONE);
  /** Only the newest look-up is waited for: one that was given up may take long to fail. */
  const lookUps = useRef(0);
  const [open, setOpen] = useState<number>();
  const [round, setRound] = useState(0);

  const loadAll = async () => {
    const lookUp = (lookUps.current += 1);
    setOpen(lookUp);
    const { data, ...answer } = await load().finally(() =>
      setOpen((newest) => (newest === lookUp ? undefined : newest)),
    );
    return { ...answer, data: data && { list: data, has_more: false } };
  };
  const list = usePagedList({ key, round }, loadAll, { keyOf: ({ id }) => String(id), loadWhenSignedOut, whenRefused });

  return {
    ...list,
    // Behind a full list there may be more, so that nobody can say that this is all.
    hasNextPage: list.items.length === most,
    lookingUp: !list.isSignedOut && (list.phase === 'loading' || (open !== undefined && !list.refreshing)),
    forget: (ids) => list.updateRows((item) => (ids.includes(item.id) ? undefined : item)),
    leaving,
    whileLeaving: (ids, work) => {
      setLeaving((others) => new Set([...others, ...ids]));
      return work().finally(() => setLeaving((all) => new Set([...all].filter((id) => !ids.includes(id)))));
    },
    startOver: () => setRound((before) => before + 1),
  };
}
