import { createRandomId } from '../../crypto/randomId';
import { storage } from '../../storage/storage';

const KEY = '@chat:device';

/** Returns an id that stays the same until the app is uninstalled. All tabs of a browser share it. */
export async function getDeviceID(): Promise<string> {
  const storedID = await storage.getItem(KEY);
  if (storedID) return storedID;
  const newID = createRandomId();
  await storage.setItemWithFallback(KEY, newID);
  return newID;
}
