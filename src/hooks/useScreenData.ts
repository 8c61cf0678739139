import { useState } from 'react';

import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { useInFront } from '../services/navigation/useInFront';
import { useAuth } from '../services/session/AuthContext';
import { useLatest } from './useLatest';

interface Options {
  /** Names what is loaded: the tab, the filter, the record. When it changes, the former data is gone. */
  key?: string;
  /** The platform tells it to people who aren't signed in, too. */
  guests?: boolean;
}

export interface ScreenData<T> {
  /** What came last. It stays while newer is on its way, and when that doesn't come. */
  data?: T;
  /** Why the newest answer is missing. */
  failure?: string;
  /** Nothing was asked, since nobody is signed in. */
  signedOut: boolean;
  /** For "重试", a pull, and after a change. */
  reload: () => Promise<void>;
  /** What the platform has just taken, without asking for it again. */
  put: (data: T) => void;
}

interface Held<T> extends Pick<ScreenData<T>, 'data' | 'failure'> {
  /** Whose data, and which. */
  subject: string;
}

/**
 * What a screen shows of the platform, loaded anew each time that the screen comes to the front. Draw it with `Loaded`.
 * Only the newest answer counts, and nothing stays of a former key or user.
 */
export function useScreenData<T>(
  load: () => Promise<ApiResult<T>>,
  { key = '', guests = false }: Options = {},
): ScreenData<T> {
  const { isLoading, isLoggedIn, userInfo } = useAuth();
  const inFront = useInFront();
  const subject = JSON.stringify([userInfo?.phone, key]);
  const [kept, setKept] = useState<Held<T>>({ subject });
  const held = kept.subject === subject ? kept : { subject };
  const mayAsk = guests || (isLoggedIn && !isLoading);

  const { run } = useLatest(inFront && mayAsk ? subject : undefined, async (isCurrent) => {
    const { success, data, message, requiresLogin } = await load();
    if (!isCurrent() || requiresLogin) return;
    if (success && data !== undefined) return setKept({ subject, data });
    const failure = (!success && message) || REQUEST_FAILED_MESSAGE;
    setKept((before) => ({ subject, data: before.subject === subject ? before.data : undefined, failure }));
  });

  const reload = async () => {
    // A page that never came shows that it is being loaded again.
    if (held.data === undefined) setKept({ subject });
    if (mayAsk) await run();
  };

  return {
    data: held.data,
    failure: held.failure,
    signedOut: !guests && !isLoggedIn && !isLoading,
    reload,
    // As a run of its own, so that an answer from before can't cover it.
    put: (data) => void run(async () => setKept({ subject, data })),
  };
}
