/** Reloads the page, to get the newest version, if the server responds and `isStillWanted` then returns `true`. */
export async function reloadPageIfReachable(isStillWanted: () => boolean): Promise<void> {
  const response = await fetch(location.href, { cache: 'no-store' }).catch(() => undefined);
  if (response?.ok && isStillWanted()) location.reload();
}
