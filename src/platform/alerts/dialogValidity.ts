let getCurrentPage = (): string | undefined => undefined;

/** The navigation says which page people see. */
export const setCurrentPageGetter = (tell: typeof getCurrentPage) => {
  getCurrentPage = tell;
};

export const currentPage = () => getCurrentPage();

let openedLayers = 0;
const openLayers = new Set<number>();

/** A sheet, a dialog or a film lies over the page until the function is called that this yields. */
export function registerLayer(): () => void {
  openedLayers += 1;
  const own = openedLayers;
  openLayers.add(own);
  return () => void openLayers.delete(own);
}

/** Tells later on whether people have nothing before them that was opened since. */
export function createNoNewLayerCheck(): () => boolean {
  const before = openedLayers;
  return () => [...openLayers].every((each) => each <= before);
}

let countUserSwitches = () => 0;

/** The session says how often another person took the place of the last one. */
export const setUserSwitchCounter = (tell: typeof countUserSwitches) => {
  countUserSwitches = tell;
};

/** Tells later on whether the app still shows the person of this moment, and nobody else has signed in. */
export function createSameUserCheck(): () => boolean {
  const before = countUserSwitches();
  return () => countUserSwitches() === before;
}

/** Tells later on whether people still see the page of this moment. */
export function createSamePageCheck(): () => boolean {
  let page: string | undefined;
  // Whoever leaves a page may say so just before.
  queueMicrotask(() => (page = getCurrentPage()));
  return () => page === undefined || page === getCurrentPage();
}

let invalidations = 0;
/** When each matter ended last. */
const lastInvalidationOf = new Map<string, number>();
const listeners = new Set<() => void>();

/** Something has been learnt that answers whatever people were asked or told about this before, and about nothing else. */
export function invalidateDialogs(about: string): void {
  invalidations += 1;
  lastInvalidationOf.set(about, invalidations);
  for (const listener of listeners) listener();
}

export const onDialogsInvalidated = (listener: () => void) => void listeners.add(listener);

/** Tells later on whether what is said of a matter now still holds. */
export function createStillValidCheck(about: string | undefined): () => boolean {
  const before = invalidations;
  return () => about === undefined || (lastInvalidationOf.get(about) ?? 0) <= before;
}
