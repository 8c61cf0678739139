/*
 * Adds a precondition and a closing alert to the switch that opens or closes the shop. To open,
 * the settings must be loaded and contain a points percentage; without one, the merchant can go to
 * its setting, and no request is sent. Closing skips these steps.
 */
import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import type { ScreenData } from '../../hooks/useScreenData';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { getPointsPercent, getPointsSettingRouteParams, type useShopSettings } from '../common/useShopSettings';
import { useShopSettingSwitch } from '../common/useShopSettingSwitch';

/** Lets the merchant open or close the shop for customers. A shop can't open until its points ratio is set. */
export function useShopOpenSwitch(account: ScreenData<MerchantAccount>, settings: ReturnType<typeof useShopSettings>) {
  const navigation = useAppNavigation();
  const { isOn, switchTo } = useShopSettingSwitch(account, {
    readIsOn: (shop) => readFlag(shop.is_open),
    getChanges: (open) => ({ is_open: open }),
    send: apiService.updateMerchantOpenStatus,
    failureMessage: '更新失败',
  });

  const change = async (open: boolean): Promise<void> => {
    // Created once, before the first wait, and shared by the loading step and both dialogs.
    const origin = { ...createDialogOrigin(), actionName: '营业状态' };
    if (open) {
      const known = await settings.ensureLoaded(origin);
      // Without settings, nobody can tell whether the ratio is set, so the shop isn't opened.
      if (!known) return;
      if (getPointsPercent(known) === null) {
        const isConfirmed = await showConfirm(origin, '提示', '请先设置线下订单积分比，再开启营业', {
          yes: '去设置',
          no: '取消',
        });
        if (isConfirmed) navigation.navigate('ShopOfflineProfitSetting', getPointsSettingRouteParams(known));
        return;
      }
    }
    // Holds the text of a failure, or null or undefined after a success, which selects the message
    // below.
    const failure = await switchTo(open);
    showAlert(origin, '提示', failure ?? (open ? '店铺已开业' : '店铺已暂停营业'), [{ text: '确定' }]);
  };
  return { isOpen: isOn, setOpen: change };
}
