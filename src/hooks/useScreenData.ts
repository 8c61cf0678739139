import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';

import { meansNotFound, type ApiResult, type List } from '../api/core/ApiResult';
import { onNetworkReconnect } from '../platform/device/network';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { getSharedStore, ScreenDataStore } from './ScreenDataStore';
import { MIN_RELOAD_AGE_MS, useOnAppReturn } from './useOnAppReturn';
import { useReloadAfterChange } from './useReloadAfterChange';

interface Options {
  loadWhenSignedOut?: boolean;
  /**
   * Set the same key on several screens that show the same data: they then share one store, and each of them sees the
   * others' changes. Put the call into a hook of its own, such as `useMerchantAccount`.
   */
  sharedKey?: string;
}

/** How to treat a successful response without data. Lists don't need this: they are empty then. */
interface EmptyDataOptions<T> {
  /**
   * Replaces missing data in a successful response, for example by an empty record. Use 'failed' for data that every
   * user has: a response without data is then an error.
   */
  whenEmpty: T | 'failed';
  /**
   * Only used with `whenEmpty: 'failed'`. Replaces missing data if nothing was loaded before. Otherwise, the earlier
   * data stays.
   */
  whenEmptyAtFirst?: T;
  /**
   * Set this if the server responds with an error when the user has no such data yet. The value is used until other
   * data has arrived.
   */
  whenRefused?: T;
  /**
   * Decides which errors mean that there is no data yet. By default, these are all refusals, except for messages such
   * as "system busy".
   */
  isNoneYet?: (response: ApiResult) => boolean;
}

export interface ScreenData<T> {
  /** Identifies the user and the query that the data belongs to. */
  dataKey: string;
  /** The newest data. It stays while a reload is running or has failed. */
  data?: T;
  /**
   * The newest data as the server sent it, without changes by `setData`. Compare it to find out whether a new response
   * has arrived.
   */
  serverData?: T;
  /** Whether the first response is still awaited. */
  isLoading: boolean;
  /** Error message of the latest load, if it failed. */
  failure?: string;
  /** Whether the server has answered that this data doesn't exist. `data` may still hold an older version. */
  isNotFound?: boolean;
  /** Whether nothing was loaded because nobody is signed in. */
  isSignedOut: boolean;
  /** Loads the data again: for the "重试" (retry) button, pull to refresh, and after a change. */
  reload: () => Promise<void>;
  /** Loads the data again and returns the response. */
  loadNow: () => Promise<ApiResult<T>>;
  /**
   * Changes the data on the phone after the server has accepted a change. The update is also applied to a response that
   * is still on its way, because the server may have sent it before the change. Always start from the given data: it
   * may have changed since the user's press.
   */
  setData: (update: (data: T) => T) => void;
}

/**
 * Loads the data of a screen, for `LoadableContent`. Reloads it each time the screen becomes visible or the user
 * returns to the app. A new query or another user removes the old data, and late responses for the old one are ignored.
 */
export function useScreenData<T extends List>(load: () => Promise<ApiResult<T>>, options?: Options): ScreenData<T>;
export function useScreenData<T>(
  load: () => Promise<ApiResult<T | null>>,
  options: Options & EmptyDataOptions<T>,
): ScreenData<T>;
export function useScreenData<T extends List, Q extends Query>(
  query: Q | undefined,
  load: (query: Q) => Promise<ApiResult<T>>,
  options?: Options,
): ScreenData<T>;
export function useScreenData<T, Q extends Query>(
  query: Q | undefined,
  load: (query: Q) => Promise<ApiResult<T | null>>,
  options: Options & EmptyDataOptions<T>,
): ScreenData<T>;
export function useScreenData<T>(...args: LoadArguments<Options & Partial<EmptyDataOptions<T>>>): ScreenData<T> {
  const {
    query,
    load: loadFromServer,
    options,
  } = parseLoadArguments<Options & Partial<EmptyDataOptions<T>>, ApiResult<T | null>>(args);
  const {
    loadWhenSignedOut = false,
    sharedKey,
    whenEmpty = 'failed',
    whenEmptyAtFirst,
    whenRefused,
    isNoneYet = meansNotFound,
  } = options ?? {};
  const load = async (): Promise<ApiResult<T>> => {
    const { data: known } = store.state.getState();
    const { data, ...rest } = await loadFromServer();
    if (whenRefused !== undefined && isNoneYet(rest)) return { success: true, data: known ?? whenRefused };
    return {
      ...rest,
      data: data ?? (whenEmpty === 'failed' ? whenEmptyAtFirst && (known ?? whenEmptyAtFirst) : whenEmpty),
    };
  };
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const canLoad = query !== undefined && (loadWhenSignedOut || (isLoggedIn && !isLoading));
  const key = queryKeyOf(query);
  const dataKey = JSON.stringify([userKey, key]);
  const [ownStore, setOwnStore] = useState(() => ({ dataKey, store: new ScreenDataStore<T>() }));
  if (ownStore.dataKey !== dataKey) setOwnStore({ dataKey, store: new ScreenDataStore<T>() });
  const store = sharedKey === undefined ? ownStore.store : getSharedStore<T>(userKey, `${sharedKey} ${key}`);
  const state = useStore(store.state);

  const loadStore = useEffectEvent((of: ScreenDataStore<T>) => {
    void (sharedKey === undefined ? of.load(load) : of.loadUnlessFresh(load));
  });
  useEffect(() => {
    if (!isScreenVisible || !canLoad) return undefined;
    const timer = setTimeout(() => loadStore(store));
    return () => clearTimeout(timer);
  }, [store, isScreenVisible, canLoad]);
  // After a failed request, load again when the network is back.
  const isMissing = state.failure !== undefined;
  useEffect(
    () => (isMissing && isScreenVisible && canLoad ? onNetworkReconnect(() => loadStore(store)) : undefined),
    [store, isScreenVisible, isMissing, canLoad],
  );
  useOnAppReturn(() => void (canLoad && store.loadUnlessFresh(() => loadAfterWaking(load), MIN_RELOAD_AGE_MS)));
  useReloadAfterChange(
    () => store.requestedAt,
    () => void (canLoad && store.load(load)),
  );

  const reload = async () => {
    // If there is no data yet, show the skeleton again instead of the error.
    store.clearFailedFirstLoad();
    if (canLoad) await store.load(load);
  };

  const isSignedOut = !loadWhenSignedOut && !isLoggedIn && !isLoading;
  return {
    dataKey,
    data: state.data,
    serverData: state.serverData,
    isLoading: query !== undefined && !isSignedOut && state.data === undefined && state.failure === undefined,
    failure: state.failure,
    isNotFound: state.isNotFound,
    isSignedOut,
    reload,
    loadNow: () => store.load(load),
    setData: (update) => store.setData(update),
  };
}

const RETRY_AFTER_WAKING_MS = 2000;

/**
 * Loads once more if the first request gets no response: a device that wakes up often has no network for a moment, and
 * the user needs no error message for that.
 */
async function loadAfterWaking<T>(load: () => Promise<ApiResult<T>>): Promise<ApiResult<T>> {
  const first = await load();
  if (!first.outcomeUnknown) return first;
  await new Promise((resolve) => setTimeout(resolve, RETRY_AFTER_WAKING_MS));
  return load();
}
