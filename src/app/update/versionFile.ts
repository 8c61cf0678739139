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
