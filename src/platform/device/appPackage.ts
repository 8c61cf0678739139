import { requireOptionalNativeModule } from 'expo';
import { nativeBuildVersion } from 'expo-application';
import { File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';

import { APP_VERSION_FILE_URL } from '../../config/settings';
import { waitForForeground } from './waitForForeground';

export interface OfferedPackage {
  versionCode: number;
  apkUrl: string;
}

interface ApkInstaller {
  /** Returns `false` if the file isn't an update of this app with the same signature. The file is then deleted. */
  installApk(path: string): Promise<boolean>;
}

const findInstaller = () => requireOptionalNativeModule<Partial<ApkInstaller>>('ApkInstaller');

/**
 * Whether the app can install its own updates. It can't on iPhones and in the build for Google Play, where the store
 * installs them.
 */
export const canInstallUpdates = () => Platform.OS === 'android' && Boolean(findInstaller());

/** Returns 0 if the build number is unknown. */
export const getInstalledBuildNumber = async () => Number.parseInt(nativeBuildVersion ?? '', 10) || 0;

let isInstalling = false;

/** Downloads an update and opens Android's installer. Does nothing while an earlier call is still running. */
export async function downloadAndInstall({ apkUrl }: OfferedPackage): Promise<void> {
  if (isInstalling) return;
  isInstalling = true;
  try {
    if (!isTrustedUrl(new URL(apkUrl))) throw new Error('安装包地址不安全，已取消更新。');
    const { uri } = await download(apkUrl);
    // Android doesn't open the installer while another app is in the foreground.
    await waitForForeground();
    await installDownloadedApk(new URL(uri).pathname);
  } finally {
    isInstalling = false;
  }
}

async function download(apkUrl: string): Promise<File> {
  const file = new File(Paths.cache, `kvx-update-${Date.now()}.apk`);
  try {
    // Without `onProgress`, Android downloads on the thread that also reads the session token: no other request could
    // be sent until the download has finished.
    await File.downloadFileAsync(apkUrl, file, { onProgress: () => {} });
    return file;
  } catch (error) {
    if (file.exists) file.delete();
    const [, status] = /status: (\d+)/.exec(String(error)) ?? [];
    throw status ? new Error(`APK 下载失败: HTTP ${status}`) : error;
  }
}

/** Opens Android's installer. Throws if the file isn't a genuine update of this app. */
export async function installDownloadedApk(path: string): Promise<void> {
  if (Platform.OS !== 'android') return;
  const installer = findInstaller();
  if (!installer?.installApk) throw new Error('ApkInstaller native module is unavailable.');
  if (!(await installer.installApk(path))) throw new Error('安装包未通过校验，已删除。');
}

/** An update must come by HTTPS. Otherwise, an attacker in the network could replace it with another app. */
const isTrustedUrl = (address: URL) => address.protocol === 'https:' || (__DEV__ && isDevelopmentServer(address));

/** Whether the address is the test server on the developer's computer, which has no HTTPS. */
const isDevelopmentServer = ({ protocol, hostname }: URL) =>
  protocol === 'http:' && ['localhost', '127.0.0.1', new URL(APP_VERSION_FILE_URL).hostname].includes(hostname);
