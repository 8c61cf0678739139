import { tell } from '../../platform/alerts/ask';
import { press, type Matter } from '../../platform/alerts/matter';
import { errorWords } from '../../platform/errorWords';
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
  onFailure: (error: unknown, pressed: Matter) => Promise<boolean> = (error, pressed) =>
    shareElsewhere(shared, error, pressed),
): Promise<boolean> {
  const pressed = { ...press(), called: `分享「${shared.title}」` };
  const { link, title, text, thumbnail = loadShareThumbnail } = shared;
  try {
    if (!(await isWechatThere())) {
      tell(pressed, '提示', '未检测到微信，请先安装微信后再分享');
      return false;
    }
    await WeChatSdk.shareWebpage(link, title, text, await thumbnail(), scene);
    return true;
  } catch (error) {
    return onFailure(error, pressed);
  }
}

async function shareElsewhere({ link, title, text }: SharedLink, error: unknown, pressed: Matter): Promise<boolean> {
  try {
    await shareText(`${text}\n${link}`, title);
    return true;
  } catch {
    tell(pressed, '分享失败', errorWords(error, '请稍后重试'));
    return false;
  }
}
