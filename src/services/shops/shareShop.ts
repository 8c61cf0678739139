import { apiService } from '../../api/ApiService';
import { trimmed, type Id } from '../../api/core/fields';
import { SITE_URL } from '../../config/settings';
import { shareToWechat } from '../sharing/shareToWechat';
import type { ShareScene } from '../wechat/WeChatSdk';

interface SharedShop {
  id: Id;
  name?: string;
}

/** Shares the shop in WeChat. If that fails, opens the phone's share sheet instead. */
export async function shareShopToWechat(
  shop: SharedShop,
  scene: ShareScene,
  loadThumbnail: () => Promise<string>,
): Promise<void> {
  const link = await resolveShopShareLink(shop.id);
  const title = (shop.name || '店铺').trim() || '店铺推荐';
  await shareToWechat({ link, title, text: `「${title}」推荐给你，一起来逛逛`, loadThumbnail }, scene);
}

/** Returns a link that opens the shop in WeChat. If the server has none, returns a link to the website. */
async function resolveShopShareLink(id: Id): Promise<string> {
  const { success, data } = await apiService.getShopWechatUrlLink({ merchant_id: trimmed(id) });
  return (success && trimmed(data?.urlLink)) || buildShopSharePageUrl(id);
}

const buildShopSharePageUrl = (id: Id) => `${SITE_URL}/?shop=${encodeURIComponent(trimmed(id))}`;
