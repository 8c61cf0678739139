import { requireOptionalNativeModule } from 'expo';
import { nativeBuildVersion } from 'expo-application';
import { cacheDirectory, downloadAsync } from 'expo-file-system/legacy';
import { Platform } from 'react-native';

export interface OfferedPackage {
  versionCode: number;
  apkUrl: string;
}

interface ApkInstaller {
  /** False when the file is no update of this app, signed as it is; the file is gone then. */
  installApk(path: string): Promise<boolean>;
}

/** On iOS the store brings the updates. */
export const updatesItself = Platform.OS === 'android';

export const installedBuild = async () => Number.parseInt(nativeBuildVersion ?? '', 10) || 0;

let underWay = false;

/** One at a time: asked again while a package is on its way, it does nothing. */
export async function downloadAndInstall({ apkUrl }: OfferedPackage): Promise<void> {
  if (underWay) return;
  underWay = true;
  try {
    if (!isTrusted(new URL(apkUrl))) throw new Error('安装包地址不安全，已取消更新。');
    const { status, uri } = await downloadAsync(apkUrl, `${cacheDirectory}kvx-update-${Date.now()}.apk`);
    if (status !== 200) throw new Error(`APK 下载失败: HTTP ${status}`);
    await installDownloadedApk(new URL(uri).pathname);
  } finally {
    underWay = false;
  }
}

export async function installDownloadedApk(path: string): Promise<void> {
  if (!updatesItself) return;
  const installer = requireOptionalNativeModule<Partial<ApkInstaller>>('ApkInstaller');
  if (!installer?.installApk) throw new Error('ApkInstaller native module is unavailable.');
  if (!(await installer.installApk(path))) throw new Error('安装包未通过校验，已删除。');
}

/** Whoever can change the package on its way could put another app in its place. */
const isTrusted = ({ protocol, hostname }: URL) =>
  protocol === 'https:' || (__DEV__ && protocol === 'http:' && ['localhost', '127.0.0.1'].includes(hostname));
