import type { NavigationState, PartialState } from '@react-navigation/native';

import { sessionState } from '../session/session';
import { rootNavigationRef } from './rootNavigationRef';

/**
 * The user key of each page's owner, by the key of the page's route. Closed pages stay in the map, because the
 * browser's history can open them again.
 */
const owners = new Map<string, string>();

export const getPageOwner = (pageKey: string): string | null => owners.get(pageKey) ?? null;
export const setPageOwner = (pageKey: string, userKey: string) => void owners.set(pageKey, userKey);

function belongsToOtherUser({ key = '' }: { key?: string }): boolean {
  const { userKey } = sessionState();
  const owner = getPageOwner(key);
  return owner !== null && userKey !== null && owner !== userKey;
}

/** Removes the pages of other users from a navigation state, such as one from the browser's history. */
export function withoutOtherUsersPages<State extends NavigationState | PartialState<NavigationState>>(
  state: State,
): State {
  if (!state.routes.some(belongsToOtherUser)) return state;
  const routes = state.routes.filter((route) => !belongsToOtherUser(route));
  return { ...state, routes, index: routes.length - 1 };
}

/**
 * Closes the pages of the previous user after another user has signed in. Pages that are the same for everybody stay
 * open.
 */
export function closeOtherUsersPages(): void {
  const open = rootNavigationRef.isReady() ? rootNavigationRef.getRootState() : undefined;
  const remaining = open && withoutOtherUsersPages(open);
  if (remaining !== open) rootNavigationRef.resetRoot(remaining);
}
