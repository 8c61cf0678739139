let pageInFront = (): string | undefined => undefined;

/** The navigation says which page people see. */
export const setPageInFront = (tell: typeof pageInFront) => {
  pageInFront = tell;
};

/** Tells later on whether people still see the page that they see now. */
export function rememberPage(): () => boolean {
  let page: string | undefined;
  // Whoever leaves a page may say so just before.
  queueMicrotask(() => (page = pageInFront()));
  return () => page === undefined || page === pageInFront();
}
