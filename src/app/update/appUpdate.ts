import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { canInstallUpdates, downloadAndInstall, getInstalledBuildNumber } from '../../platform/device/appPackage';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { fetchVersionConfig, type AndroidVersionConfig } from './versionFile';

let hasChecked = false;

/** Checks for a new version when the app starts. Does so only once, even after an error, and never throws. */
export async function checkAndPromptAppUpdateOnce(): Promise<void> {
  if (hasChecked) return;
  hasChecked = true;
  await checkAndPromptAppUpdate();
}

/** Offers the user a newer version if there is one. Does nothing if an app store installs the updates. */
export async function checkAndPromptAppUpdate(): Promise<void> {
  if (!canInstallUpdates()) return;
  try {
    const installedBuild = await getInstalledBuildNumber();
    if (installedBuild === 0) return;
    const newestVersion = await fetchVersionConfig();
    // Don't reverse this comparison: a version code that isn't a number must not count as newer.
    if (newestVersion && newestVersion.versionCode > installedBuild)
      promptUpdate(newestVersion, shouldForceUpdate(newestVersion, installedBuild));
  } catch (error) {
    log.warn('[app-update] 跳过更新检查:', error);
  }
}

function shouldForceUpdate(
  { forceUpdateMinVersionCode, updateType }: AndroidVersionConfig,
  installedBuild: number,
): boolean {
  return typeof forceUpdateMinVersionCode === 'number'
    ? installedBuild <= forceUpdateMinVersionCode
    : updateType === 'force';
}

function promptUpdate(newestVersion: AndroidVersionConfig, isForced: boolean): void {
  const update = { text: '立即更新', onPress: () => void installUpdate(newestVersion) };
  presentAlert(
    newestVersion.title || (isForced ? '发现重要更新' : '发现新版本'),
    buildUpdateMessage(newestVersion),
    isForced ? [update] : [{ text: '稍后再说', style: 'cancel' }, update],
    { cancelable: !isForced, isGlobal: true },
  );
}

function buildUpdateMessage({ description, releaseNotes }: AndroidVersionConfig): string {
  const message = description || '发现新版本，建议立即更新。';
  if (!Array.isArray(releaseNotes) || releaseNotes.length === 0) return message;
  return `${message}\n\n更新内容：\n${releaseNotes.map((note) => `- ${note}`).join('\n')}`;
}

async function installUpdate(newestVersion: AndroidVersionConfig): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: '应用更新' };
  try {
    await downloadAndInstall(newestVersion);
  } catch (error) {
    log.warn('[app-update] 更新失败:', error);
    showAlert(origin, '更新失败', getUserErrorMessage(error, '下载或安装失败，请稍后重试。'));
  }
}
