/*
 * Runs the update check against the sandbox server and reads the outcome from the mocked alert and
 * the log spy. A test first sets what the server replies, either a fake reply for `/version.json`
 * or the newest release, then runs the check and inspects the last alert. Nothing gets installed,
 * because the package module is mocked.
 */
import { Releases } from '../../../sandbox/website/Releases';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { presentAlert } from '../../platform/alerts/alert';
import { downloadAndInstall } from '../../platform/device/appPackage';
import { log } from '../../platform/log';
import { checkAndPromptAppUpdate, checkAndPromptAppUpdateOnce } from './appUpdate';

jest.mock('../../platform/alerts/alert');
// Build 10 is what the version codes below are compared with. The check would end before its
// request if updates couldn't be installed or the build were 0.
jest.mock('../../platform/device/appPackage', () => ({
  canInstallUpdates: () => true,
  getInstalledBuildNumber: async () => 10,
  downloadAndInstall: jest.fn(),
}));

const sandbox = sandboxForEachTest();
const lastAlert = () => jest.mocked(presentAlert).mock.lastCall!;
const logWarning = jest.spyOn(log, 'warn');
const apkUrl = 'https://lumora.example/lumora.apk';

/**
 * A label that no button has is ignored silently, so a wrong label shows up later as a missing
 * effect.
 */
const press = (label: string) => {
  const [, , buttons] = lastAlert();
  buttons?.find((button) => button.text === label)?.onPress?.();
};

// Clears the recorded calls but keeps the mocks. Otherwise the tests that expect no alert or
// warning would see those of earlier tests.
beforeEach(() => jest.clearAllMocks());

// The flag that stops the second check lives in the module and isn't reset between tests, so
// another test here that used this function would send no request.
test('checks for an update only once per start, even after an error', async () => {
  sandbox.server.fakeReplies.add({ path: '/version.json', status: 404 });
  await checkAndPromptAppUpdateOnce();
  await checkAndPromptAppUpdateOnce();
  expect(sandbox.server.requests).toHaveLength(1);
  expect(presentAlert).not.toHaveBeenCalled();
  expect(logWarning).toHaveBeenCalledWith('[app-update] 跳过更新检查:', new Error('版本配置请求失败: HTTP 404'));
});

// With a limit of 9, 10 <= 9 is false and `updateType` is ignored. With a limit of 10, 10 <= 10
// makes the update required. The limit '9' is a string, so `updateType` decides.
test.each([
  ['optional by default', { versionCode: 11 }, '发现新版本', ['稍后再说', '立即更新']],
  [
    "optional if the installed version isn't among those that must update",
    { versionCode: 12, forceUpdateMinVersionCode: 9, updateType: 'force' },
    '发现新版本',
    ['稍后再说', '立即更新'],
  ],
  [
    'required if the installed version is among those that must update',
    { versionCode: 12, forceUpdateMinVersionCode: 10 },
    '发现重要更新',
    ['立即更新'],
  ],
  [
    'required by its type if no versions are listed',
    { versionCode: 12, forceUpdateMinVersionCode: '9' as never, updateType: 'force' },
    '发现重要更新',
    ['立即更新'],
  ],
])('offers a newer version: %s', async (_, offer, title, labels) => {
  sandbox.server.getState(Releases).newest = { apkUrl, ...offer };
  await checkAndPromptAppUpdate();
  const [shownTitle, message, buttons, options] = lastAlert();
  expect([shownTitle, message]).toEqual([title, '发现新版本，建议立即更新。']);
  expect(buttons?.map((button) => button.text)).toEqual(labels);
  expect(options).toMatchObject({ cancelable: labels.length === 2 });
});

// 10 > 10 is false, and so is 'v12' > 10, because the text converts to NaN. An empty address makes
// the loader return undefined.
test.each([
  ['the installed version', { versionCode: 10, apkUrl }],
  ['an unreadable version number', { versionCode: 'v12' as never, apkUrl }],
  ['a version without a download address', { versionCode: 12, apkUrl: '' }],
  ['a version file without a version', undefined],
])('offers no update for %s', async (_, offer) => {
  sandbox.server.getState(Releases).newest = offer;
  await checkAndPromptAppUpdate();
  expect(presentAlert).not.toHaveBeenCalled();
  expect(logWarning).not.toHaveBeenCalled();
});

test('stops checking for an update after five seconds without a response', async () => {
  sandbox.server.fakeReplies.add({ path: '/version.json', silent: true });
  // This signal replaces the real five-second one, so the test decides when time is up. It must
  // wait for the request before aborting, and abort before awaiting the check, which would
  // otherwise stay pending.
  const timeoutController = new AbortController();
  const timeout = jest.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(timeoutController.signal);
  const check = checkAndPromptAppUpdate();
  await sandbox.server.waitForRequest('/version.json');
  timeoutController.abort();
  await check;
  expect(timeout).toHaveBeenCalledWith(5_000);
  expect(logWarning).toHaveBeenCalledWith('[app-update] 跳过更新检查:', expect.anything());
});

test('shows the release notes of a new version', async () => {
  sandbox.server.getState(Releases).newest = {
    versionCode: 11,
    apkUrl,
    title: '2.0 来了',
    description: '更快了。',
    releaseNotes: ['新首页', '修复问题'],
  };
  await checkAndPromptAppUpdate();
  expect(lastAlert().slice(0, 2)).toEqual(['2.0 来了', '更快了。\n\n更新内容：\n- 新首页\n- 修复问题']);
});

test('shows the reason if an update fails', async () => {
  sandbox.server.getState(Releases).newest = { versionCode: 11, apkUrl };
  await checkAndPromptAppUpdate();
  jest.mocked(downloadAndInstall).mockRejectedValueOnce(new Error('APK 下载失败: HTTP 404'));
  // The button's handler doesn't return its promise, so the test waits for the next alert instead.
  // Set this up after the update dialog has been shown, or that dialog would use up the one-time
  // mock.
  const alertShown = new Promise((resolve) =>
    jest.mocked(presentAlert).mockImplementationOnce((...words) => resolve(words)),
  );
  press('立即更新');
  expect(await alertShown).toMatchObject({ 0: '更新失败', 1: 'APK 下载失败: HTTP 404' });
});
