import { getStringAsync, setStringAsync } from 'expo-clipboard';

/** Copies a text to the clipboard. Returns `false` if the phone or the browser refuses. */
export const writeToClipboard = (text: string): Promise<boolean> => setStringAsync(text).catch(() => false);

/** Returns the text on the clipboard. Rejects if the phone or the user doesn't allow it. */
export const readClipboard = (): Promise<string> => getStringAsync();
