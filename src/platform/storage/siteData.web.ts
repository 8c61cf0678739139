function isReadable(): boolean {
  try {
    return Boolean(window.localStorage);
  } catch {
    return false;
  }
}

/** Some people have their browser refuse all site data: then it has neither a storage nor locks for the page. */
export const isSiteDataRefused = !isReadable();
