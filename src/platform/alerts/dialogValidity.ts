let getCurrentPage = (): string | undefined => undefined;

/** Called once by the navigation, which knows the page that the user sees. */
export const setCurrentPageGetter = (getter: typeof getCurrentPage) => {
  getCurrentPage = getter;
};

export const currentPage = () => getCurrentPage();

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
 * Returns a function that tells later whether the page is free of dialogs and bottom sheets that were opened after this
 * call.
 */
export function createNoNewLayerCheck(): () => boolean {
  const before = openedLayers;
  return () => [...openLayers].every((each) => each <= before);
}

let countUserSwitches = () => 0;

/** Called once by the session, which counts how often another user has taken the place of the last one. */
export const setUserSwitchCounter = (getter: typeof countUserSwitches) => {
  countUserSwitches = getter;
};

/** Returns a function that tells later whether no other user has signed in since this call. */
export function createSameUserCheck(): () => boolean {
  const before = countUserSwitches();
  return () => countUserSwitches() === before;
}

/** Returns a function that tells later whether the user is still on the page of this call. */
export function createSamePageCheck(): () => boolean {
  let page: string | undefined;
  // An alert may be shown right before the app leaves a page. It belongs to the next page, so the page is read a moment
  // later.
  queueMicrotask(() => (page = getCurrentPage()));
  return () => page === undefined || page === getCurrentPage();
}

let invalidations = 0;
/** For each origin id, the value of `invalidations` when its dialogs last became obsolete. */
const lastInvalidationOf = new Map<string, number>();
const listeners = new Set<() => void>();

/**
 * Call this when the outcome of an action is known: older questions and messages about it become obsolete. Dialogs
 * about other actions stay.
 */
export function invalidateDialogs(originId: string): void {
  invalidations += 1;
  lastInvalidationOf.set(originId, invalidations);
  for (const listener of listeners) listener();
}

export const onDialogsInvalidated = (listener: () => void) => void listeners.add(listener);

/**
 * Returns a function that tells later whether a dialog is still valid: `invalidateDialogs` hasn't been called with its
 * origin id since.
 */
export function createStillValidCheck(originId: string | undefined): () => boolean {
  const before = invalidations;
  return () => originId === undefined || (lastInvalidationOf.get(originId) ?? 0) <= before;
}
