/*
 * Tests how an update is downloaded and handed to the native installer, with the platform, the
 * native module and the download all replaced by mocks. `beforeEach` restores the case in which
 * everything succeeds, and each test then changes single answers with the `Once` variants. Those
 * must be used up within their test, because `clearAllMocks` forgets calls but not queued answers.
 */
import { requireOptionalNativeModule } from 'expo';
import { File } from 'expo-file-system';

import { canInstallUpdates, downloadAndInstall } from './appPackage';
import * as foreground from './foreground';

jest.mock('react-native', () => ({ Platform: { OS: 'android' } }));
jest.mock('expo', () => ({ requireOptionalNativeModule: jest.fn() }));
jest.mock('expo-application', () => ({ nativeBuildVersion: '10' }));
jest.mock('../../config/settings', () => ({ APP_VERSION_FILE_URL: 'http://192.168.1.5:8090/version.json' }));
jest.mock('./foreground', () => ({ isAppInForeground: jest.fn(() => true), onForeground: jest.fn() }));

const installApk = jest.fn(async () => true);
/**
 * Version 11 is one above the installed build, which the mock of `expo-application` sets to 10.
 */
const offer = { versionCode: 11, apkUrl: 'https://lumora.example/lumora.apk' };
const download = jest.spyOn(File, 'downloadFileAsync');

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(requireOptionalNativeModule).mockReturnValue({ installApk });
  // Resolves with the target file itself, so no network is needed and the path given to the
  // installer can be checked.
  download.mockImplementation(async (_, to) => to as File);
});

test('downloads an update only once if the user taps twice', async () => {
  // Both calls start before either has finished, as with a quick double tap.
  await Promise.all([downloadAndInstall(offer), downloadAndInstall(offer)]);
  expect(download).toHaveBeenCalledTimes(1);
  expect(installApk).toHaveBeenCalledWith(expect.stringMatching(/^\/.+\/kvx-update-\d+\.apk$/));
});

test('opens the installer when the user returns to the app after the download', async () => {
  // Only the first question is answered with `false`, so the code has to wait for the return to
  // the foreground.
  jest.mocked(foreground.isAppInForeground).mockReturnValueOnce(false);
  const back = new Promise<() => void>((resolve) =>
    jest.mocked(foreground.onForeground).mockImplementationOnce((comeBack) => {
      resolve(comeBack);
      return () => {};
    }),
  );
  const done = downloadAndInstall(offer);
  // Resolves once the code has registered its foreground callback. Without this wait, the next
  // check would pass simply because nothing had happened yet.
  const comeBack = await back;
  expect(installApk).not.toHaveBeenCalled();
  comeBack();
  await done;
  expect(installApk).toHaveBeenCalledTimes(1);
});

test('offers no updates in the version for Google Play, where the store installs them', () => {
  expect(canInstallUpdates()).toBe(true);
  // Without the native module, the app can't install anything itself.
  jest.mocked(requireOptionalNativeModule).mockReturnValueOnce(null);
  expect(canInstallUpdates()).toBe(false);
});

test("accepts an update without HTTPS from the developer's own computer", async () => {
  // Host and port are the same as in the mocked `APP_VERSION_FILE_URL`.
  await downloadAndInstall({ ...offer, apkUrl: 'http://192.168.1.5:8090/lumora.apk' });
  expect(installApk).toHaveBeenCalledTimes(1);
});

test.each([
  'http://lumora.example/lumora.apk',
  'http://127.0.0.1@lumora.example/lumora.apk',
  'file:///sdcard/lumora.apk',
])('refuses to download an update from an unsafe address: %s', async (apkUrl) => {
  await expect(downloadAndInstall({ ...offer, apkUrl })).rejects.toThrow('安装包地址不安全');
  expect(download).not.toHaveBeenCalled();
});

test("names the reason if an update can't be installed", async () => {
  // The status is taken out of the download's message, so `status: 404` becomes `HTTP 404`. An
  // error without a status keeps its own text.
  download.mockRejectedValueOnce(new Error('Unable to download a file: response has status: 404'));
  await expect(downloadAndInstall(offer)).rejects.toThrow('APK 下载失败: HTTP 404');
  download.mockRejectedValueOnce(new Error('unexpected end of stream'));
  await expect(downloadAndInstall(offer)).rejects.toThrow('unexpected end of stream');
  installApk.mockResolvedValueOnce(false);
  await expect(downloadAndInstall(offer)).rejects.toThrow('安装包未通过校验');
  jest.mocked(requireOptionalNativeModule).mockReturnValueOnce(null);
  await expect(downloadAndInstall(offer)).rejects.toThrow('ApkInstaller native module is unavailable.');
  // After four failures, the same offer goes through: a failed attempt must not block the next
  // one.
  await expect(downloadAndInstall(offer)).resolves.toBeUndefined();
});
