import { requireOptionalNativeModule } from 'expo';
import { downloadAsync } from 'expo-file-system/legacy';

import { downloadAndInstall } from './appPackage';

jest.mock('react-native', () => ({ Platform: { OS: 'android' } }));
jest.mock('expo', () => ({ requireOptionalNativeModule: jest.fn() }));
jest.mock('expo-application', () => ({ nativeBuildVersion: '10' }));
jest.mock('expo-file-system/legacy', () => ({ cacheDirectory: 'file:///caches/', downloadAsync: jest.fn() }));

const installApk = jest.fn(async () => true);
const offer = { versionCode: 11, apkUrl: 'https://lumora.example/lumora.apk' };

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(requireOptionalNativeModule).mockReturnValue({ installApk });
  jest.mocked(downloadAsync).mockImplementation(async (_, uri) => ({ status: 200, uri, headers: {}, mimeType: null }));
});

test('the downloaded package goes to the installer, one at a time', async () => {
  await Promise.all([downloadAndInstall(offer), downloadAndInstall(offer)]);
  expect(downloadAsync).toHaveBeenCalledTimes(1);
  expect(installApk).toHaveBeenCalledWith(expect.stringMatching(/^\/caches\/kvx-update-\d+\.apk$/));
});

test.each([
  'http://lumora.example/lumora.apk',
  'http://127.0.0.1@lumora.example/lumora.apk',
  'file:///sdcard/lumora.apk',
])('nothing is taken from %s', async (apkUrl) => {
  await expect(downloadAndInstall({ ...offer, apkUrl })).rejects.toThrow('安装包地址不安全');
  expect(downloadAsync).not.toHaveBeenCalled();
});

test('a failure says what failed, and the next try starts anew', async () => {
  jest.mocked(downloadAsync).mockResolvedValueOnce({ status: 404, uri: '', headers: {}, mimeType: null });
  await expect(downloadAndInstall(offer)).rejects.toThrow('APK 下载失败: HTTP 404');
  installApk.mockResolvedValueOnce(false);
  await expect(downloadAndInstall(offer)).rejects.toThrow('安装包未通过校验');
  jest.mocked(requireOptionalNativeModule).mockReturnValueOnce(null);
  await expect(downloadAndInstall(offer)).rejects.toThrow('ApkInstaller native module is unavailable.');
  await expect(downloadAndInstall(offer)).resolves.toBeUndefined();
});
