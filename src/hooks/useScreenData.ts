import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

import { meansNone, type ApiResult, type List } from '../api/core/ApiResult';
import { onNetworkBack } from '../platform/device/network';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { ScreenDataStore, sharedScreenDataStore } from './ScreenDataStore';
import { AWAY_MS, useOnAppReturn } from './useOnAppReturn';
import { useReloadAfterChange } from './useReloadAfterChange';

interface Options {
  /** The platform tells it to people who aren't signed in, too. */
  guests?: boolean;
  /**
   * Several screens show the same: under this name they have one place for it, which `change` and `reload` of each reach.
   * Give it a hook of its own, as `useMerchantAccount` is.
   */
  shared?: string;
}

/** What a yes without data means, for all but lists: those are empty then. */
interface None<T> {
  /**
   * A record that says "nothing yet", or null where there may be none. For what everybody has it is 'failed': such an answer
   * has told nothing.
   */
  none: T | 'failed';
  /** Beside 'failed': what it means all the same as long as nothing is known. What is known stays. */
  atFirst?: T;
  /**
   * For what people may not have yet, and some endpoints then refuse to tell of: what a refusal means as long as nothing is
   * known. What is known stays.
   */
  refused?: T;
  /** Which refusals mean that. */
  isNone?: (answer: ApiResult) => boolean;
}

export interface ScreenData<T> {
  /** Names whose data this is, and what was asked. */
  subject: string;
  /** What came last. It stays while newer is on its way, and when that doesn't come. */
  data?: T;
  /** The same as the platform has told it: another one is news, whatever has been changed here. */
  told?: T;
  /** Nobody knows yet: the first answer is on its way. */
  coming: boolean;
  /** Why the newest answer is missing. */
  failure?: string;
  /** The platform has said so itself: what came before it no longer holds. */
  refused?: boolean;
  /** Nothing was asked, since nobody is signed in. */
  signedOut: boolean;
  /** For "重试", a pull, and after a change. */
  reload: () => Promise<void>;
  /** The same for whoever goes on with what the platform says now. */
  read: () => Promise<ApiResult<T>>;
  /**
   * What the platform has just taken, or a row that is gone. It goes into the record of this moment, and into an answer that
   * is still on its way: others may have changed something else since people pressed.
   */
  change: (change: (data: T) => T) => void;
}

/**
 * What a screen shows of the platform, loaded anew each time that the screen comes to the front, also with the app.
 * `load` answers the question that it is given; when that changes, the former data is gone. Draw it with `Loaded`. Only
 * the newest answer counts, and nothing stays of a former user.
 */
export function useScreenData<T extends List>(load: () => Promise<ApiResult<T>>, options?: Options): ScreenData<T>;
export function useScreenData<T>(load: () => Promise<ApiResult<T | null>>, options: Options & None<T>): ScreenData<T>;
export function useScreenData<T extends List, Q extends Query>(
  question: Q | undefined,
  load: (query: Q) => Promise<ApiResult<T>>,
  options?: Options,
): ScreenData<T>;
export function useScreenData<T, Q extends Query>(
  question: Q | undefined,
  load: (query: Q) => Promise<ApiResult<T | null>>,
  options: Options & None<T>,
): ScreenData<T>;
export function useScreenData<T>(...asked: LoadArguments<Options & Partial<None<T>>>): ScreenData<T> {
  const {
    question: query,
    load: ask,
    options,
  } = parseLoadArguments<Options & Partial<None<T>>, ApiResult<T | null>>(asked);
  const { guests = false, shared, none = 'failed', atFirst, refused, isNone = meansNone } = options ?? {};
  const load = async (): Promise<ApiResult<T>> => {
    const { data: known } = answer.getShown();
    const { data, ...rest } = await ask();
    if (refused !== undefined && isNone(rest)) return { success: true, data: known ?? refused };
    return { ...rest, data: data ?? (none === 'failed' ? atFirst && (known ?? atFirst) : none) };
  };
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const mayAsk = query !== undefined && (guests || (isLoggedIn && !isLoading));
  const key = queryKeyOf(query);
  const subject = JSON.stringify([userKey, key]);
  const [own, setOwn] = useState(() => ({ subject, answer: new ScreenDataStore<T>() }));
  if (own.subject !== subject) setOwn({ subject, answer: new ScreenDataStore<T>() });
  const answer = shared === undefined ? own.answer : sharedScreenDataStore<T>(userKey, `${shared} ${key}`);
  const shown = useSyncExternalStore(answer.subscribe, answer.getShown);

  const start = useEffectEvent((of: ScreenDataStore<T>) => {
    void (shared === undefined ? of.load(load) : of.loadUnlessFresh(load));
  });
  useEffect(() => {
    if (!isScreenVisible || !mayAsk) return undefined;
    const timer = setTimeout(() => start(answer));
    return () => clearTimeout(timer);
  }, [answer, isScreenVisible, mayAsk]);
  // What is missing comes by itself once the line is back.
  const isMissing = shown.failure !== undefined;
  useEffect(
    () => (isMissing && isScreenVisible && mayAsk ? onNetworkBack(() => start(answer)) : undefined),
    [answer, isScreenVisible, isMissing, mayAsk],
  );
  useOnAppReturn(() => void (mayAsk && answer.loadUnlessFresh(() => askOnWaking(load), AWAY_MS)));
  useReloadAfterChange(
    () => answer.askedAt,
    () => void (mayAsk && answer.load(load)),
  );

  const reload = async () => {
    // A page that never came shows that it is being loaded again.
    answer.forgetFailure();
    if (mayAsk) await answer.load(load);
  };

  const signedOut = !guests && !isLoggedIn && !isLoading;
  return {
    subject,
    data: shown.data,
    told: shown.told,
    coming: query !== undefined && !signedOut && shown.data === undefined && shown.failure === undefined,
    failure: shown.failure,
    refused: shown.refused,
    signedOut,
    reload,
    read: () => answer.load(load),
    change: (change) => answer.change(change),
  };
}

const WAKING_MS = 2000;

/** A device that wakes up is often not in its network yet: nobody has to read of that above what they are looking at. */
async function askOnWaking<T>(load: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
  const first = await load();
  if (!first.outcomeUnknown) return first;
  await new Promise((resolve) => setTimeout(resolve, WAKING_MS));
  return load();
}
