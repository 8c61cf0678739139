let pageInFront = (): string | undefined => undefined;

/** The navigation says which page people see. */
export const setPageInFront = (tell: typeof pageInFront) => {
  pageInFront = tell;
};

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

let withdrawn = 0;
const withdrawals = new Set<() => void>();
const ended = new Set<string>();

/**
 * Something has been learnt that answers whatever people are being asked: what they say to that means no. Where it is the
 * end of something, nothing that was told of that before holds any more.
 */
export function withdrawQuestions(about?: string): void {
  withdrawn += 1;
  if (about) ended.add(about);
  for (const listener of withdrawals) listener();
}

export const hasEnded = (about: string): boolean => ended.has(about);

export const onQuestionsWithdrawn = (listener: () => void) => void withdrawals.add(listener);

/** Tells later on whether a question of this moment still is one: on the page that people see, and not withdrawn. */
export function rememberQuestion(): () => boolean {
  const before = withdrawn;
  let page: string | undefined;
  // Whoever leaves a page may say so just before.
  queueMicrotask(() => (page = pageInFront()));
  return () => withdrawn === before && (page === undefined || page === pageInFront());
}
