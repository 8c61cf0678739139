let getCurrentPage = (): string | undefined => undefined;

/** Called once by the navigation, which knows the page that the user sees. */
export const setCurrentPageGetter = (getter: typeof getCurrentPage) => {
  getCurrentPage = getter;
};

export const getCurrentPageKey = () => getCurrentPage();

let openedLayers = 0;
const openLayers = new Set<number>();

/** Registers a dialog, bottom sheet or viewer that covers the page. Call the returned function when it closes. */
export function registerLayer(): () => void {
  openedLayers += 1;
  const layer = openedLayers;
  openLayers.add(layer);
  return () => void openLayers.delete(layer);
}

/**
 * The returned function says whether the page is still free of new layers. It returns `false` while a dialog or bottom
 * sheet is open that was opened after this call.
 */
export function createNoNewLayerCheck(): () => boolean {
  const before = openedLayers;
  return () => [...openLayers].every((each) => each <= before);
}

let countUserSwitches = () => 0;

/** Called once by the session. `getter` returns how often the signed-in user has changed to a different user. */
export const setUserSwitchCounter = (getter: typeof countUserSwitches) => {
  countUserSwitches = getter;
};

/** The returned function returns `false` if another user has signed in since this call. */
export function createSameUserCheck(): () => boolean {
  const before = countUserSwitches();
  return () => countUserSwitches() === before;
}

/** The returned function returns `true` while the user is still on the page on which they were at this call. */
export function createSamePageCheck(): () => boolean {
  let page: string | undefined;
  // Read the current page a moment later: an alert that is shown right before the app opens another page belongs to
  // that other page.
  queueMicrotask(() => (page = getCurrentPage()));
  return () => page === undefined || page === getCurrentPage();
}

let invalidations = 0;
/** For each origin id, the value of `invalidations` when its dialogs last became obsolete. */
const lastInvalidationOf = new Map<string, number>();
const listeners = new Set<() => void>();

/**
 * Call this when the outcome of an action is known. Older questions and messages about this action become obsolete.
 * Dialogs about other actions stay.
 */
export function invalidateDialogs(originId: string): void {
  invalidations += 1;
  lastInvalidationOf.set(originId, invalidations);
  for (const listener of listeners) listener();
}

export const onDialogsInvalidated = (listener: () => void) => void listeners.add(listener);

/**
 * The returned function says whether a dialog is still valid. It returns `false` if `invalidateDialogs` has been called
 * with `originId` since this call.
 */
export function createStillValidCheck(originId: string | undefined): () => boolean {
  const before = invalidations;
  return () => originId === undefined || (lastInvalidationOf.get(originId) ?? 0) <= before;
}
