import type { OfferedPackage } from './appPackage';
import { storage } from './storage';

const BUILD_KEY = '@app:installed_build';

/** A browser plays a phone that updates itself: it remembers its build, and the new one is the page loaded anew. */
export const updatesItself = true;

export const installedBuild = async () => Number(await storage.getItem(BUILD_KEY)) || 1;

export async function downloadAndInstall({ versionCode }: OfferedPackage): Promise<void> {
  await storage.setItem(BUILD_KEY, String(versionCode));
  window.location.reload();
}
