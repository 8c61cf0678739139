import { APP_VERSION_FILE_URL } from '../../config/settings';

/** The part of the website's version file that is for Android. */
export interface AndroidVersionConfig {
  versionCode: number;
  apkUrl: string;
  /** Installed builds up to this number must be updated: the user can't close the dialog. */
  forceUpdateMinVersionCode?: number;
  updateType?: string;
  title?: string;
  description?: string;
  releaseNotes?: string[];
}

/** If the response takes longer, the app doesn't offer the update: the dialog would interrupt the user. */
const TIMEOUT_MS = 5_000;

/** Loads the newest version for Android from the website. Returns undefined if there is no package to download. */
export async function fetchVersionConfig(): Promise<AndroidVersionConfig | undefined> {
  const response = await fetch(`${APP_VERSION_FILE_URL}?t=${Date.now()}`, {
    headers: { Accept: 'application/json' },
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
  if (!response.ok) throw new Error(`版本配置请求失败: HTTP ${response.status}`);
  const { android } = (await response.json()) as { android?: AndroidVersionConfig };
  return android?.apkUrl && android.versionCode ? android : undefined;
}
