import { apiService } from '../../api/ApiService';
import { trimmed, type Id } from '../../api/core/fields';
import { SITE_URL } from '../../config/settings';
import { shareToWechat } from '../sharing/shareToWechat';
import type { ShareScene } from '../wechat/WeChatSdk';

interface SharedShop {
  id: Id;
  name?: string;
}

/** Hands the shop to WeChat, or to the phone's own choice of apps when WeChat won't have it. */
export async function shareShopToWechat(
  shop: SharedShop,
  scene: ShareScene,
  loadThumbnail: () => Promise<string>,
): Promise<void> {
  const link = await resolveShopShareLink(shop.id);
  const title = (shop.name || '店铺').trim() || '店铺推荐';
  await shareToWechat({ link, title, text: `「${title}」推荐给你，一起来逛逛`, loadThumbnail }, scene);
}

/** A link that opens in WeChat, where the platform has one for this shop; else the web site's page of it. */
async function resolveShopShareLink(id: Id): Promise<string> {
  const { success, data } = await apiService.getShopWechatUrlLink({ merchant_id: trimmed(id) });
  return (success && trimmed(data?.urlLink)) || buildShopSharePageUrl(id);
}

const buildShopSharePageUrl = (id: Id) => `${SITE_URL}/?shop=${encodeURIComponent(trimmed(id))}`;
