import { APP_VERSION_FILE_URL } from '../../config/settings';

/** The part of the web site's version file that concerns Android. */
export interface AndroidVersionConfig {
  versionCode: number;
  apkUrl: string;
  /** Installed builds up to this one must update. */
  forceUpdateMinVersionCode?: number;
  updateType?: string;
  title?: string;
  description?: string;
  releaseNotes?: string[];
}

/** A question that comes later would interrupt people in the middle of something. */
const TIME_LIMIT_MS = 5_000;

/** What the web site offers, or nothing when its version file names no package. */
export async function fetchVersionConfig(): Promise<AndroidVersionConfig | undefined> {
  const response = await fetch(`${APP_VERSION_FILE_URL}?t=${Date.now()}`, {
    headers: { Accept: 'application/json' },
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });
  if (!response.ok) throw new Error(`版本配置请求失败: HTTP ${response.status}`);
  const { android } = (await response.json()) as { android?: AndroidVersionConfig };
  return android?.apkUrl && android.versionCode ? android : undefined;
}
