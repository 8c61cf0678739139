/** Most browsers on computers have none. */
export async function openShareSheet(text: string, title: string): Promise<boolean> {
  if (!navigator.share) return false;
  try {
    await navigator.share({ text, title });
  } catch (error) {
    // Somebody has closed it again: it was there.
    if (!(error instanceof DOMException && error.name === 'AbortError')) return false;
  }
  return true;
}
