import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { ensureWechatReady, WeChatSdk, type ShareScene } from '../wechat/WeChatSdk';
import { shareText } from './shareText';
import { loadShareThumbnail } from './shareThumbnail';

export interface SharedLink {
  link: string;
  title: string;
  text: string;
  /** Loads the thumbnail of the card. Without this function, the card shows Lumora's own image. */
  loadThumbnail?: () => Promise<string>;
}

/**
 * Shares a link as a card in WeChat. If that fails, calls `onFailure`, or else opens the phone's share sheet. If WeChat
 * isn't installed, only shows a message. Returns whether the link was shared.
 */
export async function shareToWechat(
  shared: SharedLink,
  scene: ShareScene,
  onFailure: (error: unknown, origin: DialogOrigin) => Promise<boolean> = (error, origin) =>
    shareWithOtherApp(shared, error, origin),
): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: `分享「${shared.title}」` };
  const { link, title, text, loadThumbnail = loadShareThumbnail } = shared;
  try {
    if (!(await ensureWechatReady())) {
      showAlert(origin, '提示', '未检测到微信，请先安装微信后再分享');
      return false;
    }
    await WeChatSdk.shareWebpage(link, title, text, await loadThumbnail(), scene);
    return true;
  } catch (error) {
    return onFailure(error, origin);
  }
}

async function shareWithOtherApp(
  { link, title, text }: SharedLink,
  error: unknown,
  origin: DialogOrigin,
): Promise<boolean> {
  try {
    await shareText(`${text}\n${link}`, title);
    return true;
  } catch {
    showAlert(origin, '分享失败', getUserErrorMessage(error, '请稍后重试'));
    return false;
  }
}
