import { requireOptionalNativeModule } from 'expo';
import { nativeBuildVersion } from 'expo-application';
import { File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';

import { APP_VERSION_FILE_URL } from '../../config/settings';
import { untilInFront } from './untilInFront';

export interface OfferedPackage {
  versionCode: number;
  apkUrl: string;
}

interface ApkInstaller {
  /** False when the file is no update of this app, signed as it is; the file is gone then. */
  installApk(path: string): Promise<boolean>;
}

const findInstaller = () => requireOptionalNativeModule<Partial<ApkInstaller>>('ApkInstaller');

/** On iOS the store brings the updates, and so does Google Play, whose build goes without the installer. */
export const updatesItself = () => Platform.OS === 'android' && Boolean(findInstaller());

export const installedBuild = async () => Number.parseInt(nativeBuildVersion ?? '', 10) || 0;

let underWay = false;

/** One at a time: asked again while a package is on its way, it does nothing. */
export async function downloadAndInstall({ apkUrl }: OfferedPackage): Promise<void> {
  if (underWay) return;
  underWay = true;
  try {
    if (!isTrusted(new URL(apkUrl))) throw new Error('安装包地址不安全，已取消更新。');
    const { uri } = await download(apkUrl);
    // Over another app Android opens no installer.
    await untilInFront();
    await installDownloadedApk(new URL(uri).pathname);
  } finally {
    underWay = false;
  }
}

async function download(apkUrl: string): Promise<File> {
  const file = new File(Paths.cache, `kvx-update-${Date.now()}.apk`);
  try {
    // Without `onProgress`, Android loads on the one thread that also reads the session's token: until the whole package has
    // come, nothing else could be asked.
    await File.downloadFileAsync(apkUrl, file, { onProgress: () => {} });
    return file;
  } catch (error) {
    if (file.exists) file.delete();
    const [, status] = /status: (\d+)/.exec(String(error)) ?? [];
    throw status ? new Error(`APK 下载失败: HTTP ${status}`) : error;
  }
}

export async function installDownloadedApk(path: string): Promise<void> {
  if (Platform.OS !== 'android') return;
  const installer = findInstaller();
  if (!installer?.installApk) throw new Error('ApkInstaller native module is unavailable.');
  if (!(await installer.installApk(path))) throw new Error('安装包未通过校验，已删除。');
}

/** Whoever can change the package on its way could put another app in its place. */
const isTrusted = (address: URL) => address.protocol === 'https:' || (__DEV__ && isOfDeveloper(address));

/** The computer that plays the platform has no https. */
const isOfDeveloper = ({ protocol, hostname }: URL) =>
  protocol === 'http:' && ['localhost', '127.0.0.1', new URL(APP_VERSION_FILE_URL).hostname].includes(hostname);
