let pageInFront = (): string | undefined => undefined;

/** The navigation says which page people see. */
export const setPageInFront = (tell: typeof pageInFront) => {
  pageInFront = tell;
};

export const pageNow = () => pageInFront();

let opened = 0;
const layers = new Set<number>();

/** A sheet, a dialog or a film lies over the page until the function is called that this yields. */
export function noteLayer(): () => void {
  opened += 1;
  const own = opened;
  layers.add(own);
  return () => void layers.delete(own);
}

/** Tells later on whether people have nothing before them that was opened since. */
export function rememberLayers(): () => boolean {
  const before = opened;
  return () => [...layers].every((each) => each <= before);
}

let peopleShown = () => 0;

/** The session says how often another person took the place of the last one. */
export const setPeopleShown = (tell: typeof peopleShown) => {
  peopleShown = tell;
};

/** Tells later on whether the app still shows the person of this moment, and nobody else has signed in. */
export function rememberPerson(): () => boolean {
  const before = peopleShown();
  return () => peopleShown() === before;
}

/** Tells later on whether people still see the page of this moment. */
export function rememberPage(): () => boolean {
  let page: string | undefined;
  // Whoever leaves a page may say so just before.
  queueMicrotask(() => (page = pageInFront()));
  return () => page === undefined || page === pageInFront();
}

let ends = 0;
/** When each matter ended last. */
const endOf = new Map<string, number>();
const listeners = new Set<() => void>();

/** Something has been learnt that answers whatever people were asked or told about this before, and about nothing else. */
export function endMatter(about: string): void {
  ends += 1;
  endOf.set(about, ends);
  for (const listener of listeners) listener();
}

export const onMatterEnded = (listener: () => void) => void listeners.add(listener);

/** Tells later on whether what is said of a matter now still holds. */
export function rememberMatter(about: string | undefined): () => boolean {
  const before = ends;
  return () => about === undefined || (endOf.get(about) ?? 0) <= before;
}
