import { randomText } from '../../crypto/randomText';
import { storage } from '../../storage/storage';

const KEY = '@chat:device';

/** The same for as long as the app is installed; the pages of one browser share it. */
export async function deviceID(): Promise<string> {
  const known = await storage.getItem(KEY);
  if (known) return known;
  const fresh = randomText();
  await storage.holdItem(KEY, fresh);
  return fresh;
}
