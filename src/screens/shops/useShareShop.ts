/*
 * Lets the user pick a WeChat chat or the timeline and then shares the shop there. The alert's
 * buttons lead to `share`, which runs through `useOneAtATime` and reports its progress as
 * `sharing`.
 */
import { useRef } from 'react';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import { loadShareThumbnail } from '../../services/sharing/shareThumbnail';
import { shareShopToWechat } from '../../services/shops/shareShop';
import type { ShopSummary } from '../../services/shops/shop';
import type { ShareScene } from '../../services/wechat/WeChatSdk';

export function useShareShop(shop: ShopSummary) {
  const { busy: sharing, run } = useOneAtATime();
  /** The thumbnail is loaded when the user shares for the first time, and reused while the screen is open. */
  const thumbnail = useRef<Promise<string>>(undefined);
  // The thumbnail is passed as a function, so loading begins only when `shareShopToWechat` calls
  // it. The ref holds the promise rather than its result, so a later call can join a load that is
  // still running.
  const share = (scene: ShareScene) =>
    void run(() => shareShopToWechat(shop, scene, () => (thumbnail.current ??= loadShareThumbnail())));

  const handleShareShopPress = () =>
    presentAlert('分享到微信', '请选择分享位置', [
      { text: '微信好友', onPress: () => share('session') },
      { text: '朋友圈', onPress: () => share('timeline') },
      { text: '取消', style: 'cancel' },
    ]);
  return { sharing, handleShareShopPress };
}
