import { apiService } from '../../api/ApiService';
import { trimmed, type Id } from '../../api/core/fields';
import { SHARE_THUMBNAIL_URL, SITE_URL } from '../../config/settings';
import { showAlert } from '../../platform/alert';
import { openShareSheet } from '../../platform/shareSheet';
import { ensureNativeWechatRegistered, WeChatSdk, type ShareScene } from '../wechat/WeChatSdk';

/** What WeChat takes at most, in bytes. */
const THUMBNAIL_LIMIT = 32_768;

interface SharedShop {
  id: Id;
  name?: string;
}

/** Hands the shop to WeChat, or to the phone's own choice of apps when WeChat won't have it. */
export async function shareShopToWechat(
  shop: SharedShop,
  scene: ShareScene,
  thumbnail: () => Promise<string>,
): Promise<void> {
  const link = await resolveShopShareLink(shop.id);
  const title = (shop.name || '店铺').trim() || '店铺推荐';
  const text = `「${title}」推荐给你，一起来逛逛`;
  try {
    await ensureNativeWechatRegistered();
    if (!(await WeChatSdk.isWXInstalled())) return showAlert('提示', '未检测到微信，请先安装微信后再分享');
    await WeChatSdk.shareWebpage(link, title, text, await thumbnail(), scene);
  } catch (error) {
    await openShareSheet(`${text}\n${link}`, title).catch(() =>
      showAlert('分享失败', (error instanceof Error && error.message) || '请稍后重试'),
    );
  }
}

/** A link that opens in WeChat, where the platform has one for this shop; else the web site's page of it. */
async function resolveShopShareLink(id: Id): Promise<string> {
  const { success, data } = await apiService.getShopWechatUrlLink({ merchant_id: trimmed(id) });
  return (success && trimmed(data?.urlLink)) || buildShopSharePageUrl(id);
}

const buildShopSharePageUrl = (id: Id) => `${SITE_URL}/?shop=${encodeURIComponent(trimmed(id))}`;

/** As Base64 text; empty when there is none to send. */
export async function loadShopShareThumbnail(): Promise<string> {
  try {
    const reply = await fetch(SHARE_THUMBNAIL_URL);
    const bytes = new Uint8Array(await reply.arrayBuffer());
    return !reply.ok || bytes.length > THUMBNAIL_LIMIT ? '' : btoa(String.fromCharCode(...bytes));
  } catch {
    return '';
  }
}
