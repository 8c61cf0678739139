import type { NavigationState, PartialState } from '@react-navigation/native';

import { sessionState } from '../session/session';
import { rootNavigationRef } from './rootNavigationRef';

/** Whose each page is, by the key of its route. A browser's history leads to it also when it is no longer open. */
const owners = new Map<string, string>();

export const ownerOf = (page: string): string | null => owners.get(page) ?? null;
export const keepOwner = (page: string, person: string) => void owners.set(page, person);

function isOthers({ key = '' }: { key?: string }): boolean {
  const { userKey } = sessionState();
  const owner = ownerOf(key);
  return owner !== null && userKey !== null && owner !== userKey;
}

/** The open pages, or those of a step in the browser's history, without what belongs to another person. */
export function withoutOthers<State extends NavigationState | PartialState<NavigationState>>(state: State): State {
  if (!state.routes.some(isOthers)) return state;
  const routes = state.routes.filter((route) => !isOthers(route));
  return { ...state, routes, index: routes.length - 1 };
}

/** Another person has come: what the last one had open goes, and what is the same for everybody stays. */
export function leaveOthers(): void {
  const open = rootNavigationRef.isReady() ? rootNavigationRef.getRootState() : undefined;
  const left = open && withoutOthers(open);
  if (left !== open) rootNavigationRef.resetRoot(left);
}
