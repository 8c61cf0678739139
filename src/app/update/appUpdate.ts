import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { canInstallUpdates, downloadAndInstall, getInstalledBuildNumber } from '../../platform/device/appPackage';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { fetchVersionConfig, type AndroidVersionConfig } from './versionFile';

let checked = false;

/** Start-up's look for a newer build: once per run, whatever comes of it. Never fails. */
export async function checkAndPromptAppUpdateOnce(): Promise<void> {
  if (checked) return;
  checked = true;
  await checkAndPromptAppUpdate();
}

export async function checkAndPromptAppUpdate(): Promise<void> {
  if (!canInstallUpdates()) return;
  try {
    const installed = await getInstalledBuildNumber();
    if (installed === 0) return;
    const offered = await fetchVersionConfig();
    // Not the other way round: a build number that can't be read offers nothing.
    if (offered && offered.versionCode > installed) promptUpdate(offered, shouldForceUpdate(offered, installed));
  } catch (error) {
    log.warn('[app-update] 跳过更新检查:', error);
  }
}

function shouldForceUpdate(
  { forceUpdateMinVersionCode, updateType }: AndroidVersionConfig,
  installed: number,
): boolean {
  return typeof forceUpdateMinVersionCode === 'number'
    ? installed <= forceUpdateMinVersionCode
    : updateType === 'force';
}

function promptUpdate(offered: AndroidVersionConfig, forced: boolean): void {
  const update = { text: '立即更新', onPress: () => void install(offered) };
  presentAlert(
    offered.title || (forced ? '发现重要更新' : '发现新版本'),
    buildUpdateMessage(offered),
    forced ? [update] : [{ text: '稍后再说', style: 'cancel' }, update],
    { cancelable: !forced, isGlobal: true },
  );
}

function buildUpdateMessage({ description, releaseNotes }: AndroidVersionConfig): string {
  const message = description || '发现新版本，建议立即更新。';
  if (!Array.isArray(releaseNotes) || releaseNotes.length === 0) return message;
  return `${message}\n\n更新内容：\n${releaseNotes.map((note) => `- ${note}`).join('\n')}`;
}

async function install(offered: AndroidVersionConfig): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: '应用更新' };
  try {
    await downloadAndInstall(offered);
  } catch (error) {
    log.warn('[app-update] 更新失败:', error);
    showAlert(origin, '更新失败', errorMessageOf(error, '下载或安装失败，请稍后重试。'));
  }
}
