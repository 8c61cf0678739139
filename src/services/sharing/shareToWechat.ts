import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { isWechatThere, WeChatSdk, type ShareScene } from '../wechat/WeChatSdk';
import { shareText } from './shareText';
import { loadShareThumbnail } from './shareThumbnail';

export interface SharedLink {
  link: string;
  title: string;
  text: string;
  /** Loads the card's picture, for those who keep it; Lumora's own unless told otherwise. */
  thumbnail?: () => Promise<string>;
}

/**
 * Hands a link to WeChat as a card. When WeChat won't have it, the phone's own choice of apps is offered, or what
 * `onFailure` does instead. True when somebody has got the link either way.
 */
export async function shareToWechat(
  shared: SharedLink,
  scene: ShareScene,
  onFailure: (error: unknown, origin: DialogOrigin) => Promise<boolean> = (error, origin) =>
    shareElsewhere(shared, error, origin),
): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: `分享「${shared.title}」` };
  const { link, title, text, thumbnail = loadShareThumbnail } = shared;
  try {
    if (!(await isWechatThere())) {
      showAlert(origin, '提示', '未检测到微信，请先安装微信后再分享');
      return false;
    }
    await WeChatSdk.shareWebpage(link, title, text, await thumbnail(), scene);
    return true;
  } catch (error) {
    return onFailure(error, origin);
  }
}

async function shareElsewhere(
  { link, title, text }: SharedLink,
  error: unknown,
  origin: DialogOrigin,
): Promise<boolean> {
  try {
    await shareText(`${text}\n${link}`, title);
    return true;
  } catch {
    showAlert(origin, '分享失败', errorMessageOf(error, '请稍后重试'));
    return false;
  }
}
