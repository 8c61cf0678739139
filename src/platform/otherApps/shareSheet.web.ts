/** Returns `false` if the browser has no dialog for sharing, like most browsers on computers. */
export async function openShareSheet(text: string, title: string): Promise<boolean> {
  if (!navigator.share) return false;
  try {
    await navigator.share({ text, title });
  } catch (error) {
    // The user has closed the browser's sharing dialog. That isn't a failure.
    if (!(error instanceof DOMException && error.name === 'AbortError')) return false;
  }
  return true;
}
