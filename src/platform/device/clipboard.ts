import { getStringAsync, setStringAsync } from 'expo-clipboard';

/** Puts a text where other apps paste from. False when the phone or browser won't have it. */
export const writeToClipboard = (text: string): Promise<boolean> => setStringAsync(text).catch(() => false);

/** The text that other apps have left there; rejects where the phone or its user doesn't allow it. */
export const readClipboard = (): Promise<string> => getStringAsync();
