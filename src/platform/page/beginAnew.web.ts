/** Loads the page anew, and the newest version with it, if its server is there and this is still wanted by then. */
export async function beginAnew(isWanted: () => boolean): Promise<void> {
  const answer = await fetch(location.href, { cache: 'no-store' }).catch(() => undefined);
  if (answer?.ok && isWanted()) location.reload();
}
