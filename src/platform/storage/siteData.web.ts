function canReadLocalStorage(): boolean {
  try {
    return Boolean(window.localStorage);
  } catch {
    return false;
  }
}

/** Whether the user has set the browser to block all site data. The page then has neither storage nor locks. */
export const isSiteDataBlocked = !canReadLocalStorage();
