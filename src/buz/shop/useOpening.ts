/*
 * Wraps the shop's open switch with a condition and a message. Closing goes straight to the
 * switch, while opening first needs loaded settings with a points value. If that value is missing,
 * the merchant is offered the way to its setting and the shop stays as it was.
 */
import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import type { ScreenData } from '../../hooks/useScreenData';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { pointsApplication, pointsOf, type useShopSettings } from '../common/useShopSettings';
import { useShopSwitch } from '../common/useShopSwitch';

/** Opens the shop for its customers, or lets it rest. One that gives no points can't open. */
export function useOpening(account: ScreenData<MerchantAccount>, settings: ReturnType<typeof useShopSettings>) {
  const navigation = useAppNavigation();
  const { on, turn } = useShopSwitch(account, {
    isOn: (shop) => readFlag(shop.is_open),
    turned: (open) => ({ is_open: open }),
    send: apiService.updateMerchantOpenStatus,
    failed: '更新失败',
  });

  const change = async (open: boolean): Promise<void> => {
    const origin = { ...createDialogOrigin(), actionName: '营业状态' };
    if (open) {
      const known = await settings.ensure(origin);
      if (!known) return;
      // Only null stops the opening; a result of 0 would let it through.
      if (pointsOf(known) === null) {
        const goes = await showConfirm(origin, '提示', '请先设置线下订单积分比，再开启营业', {
          yes: '去设置',
          no: '取消',
        });
        if (goes) navigation.navigate('ShopOfflineProfitSetting', pointsApplication(known));
        // Ends here even after a refusal, so the switch isn't turned.
        return;
      }
    }
    const failure = await turn(open);
    // `turn` gives a failure text or nothing, and nothing means success.
    showAlert(origin, '提示', failure ?? (open ? '店铺已开业' : '店铺已暂停营业'), [{ text: '确定' }]);
  };
  return { isOpen: on, turn: change };
}
