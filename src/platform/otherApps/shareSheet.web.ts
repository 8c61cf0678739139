/** Returns `false` if the browser has no dialog for sharing, as most browsers on computers. */
export async function openShareSheet(text: string, title: string): Promise<boolean> {
  if (!navigator.share) return false;
  try {
    await navigator.share({ text, title });
  } catch (error) {
    // The user has closed the dialog again, so it does exist.
    if (!(error instanceof DOMException && error.name === 'AbortError')) return false;
  }
  return true;
}
