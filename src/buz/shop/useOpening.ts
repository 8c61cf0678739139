import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { ScreenData } from '../../hooks/useScreenData';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { pointsApplication, pointsOf, type useShopSettings } from '../common/useShopSettings';

/** Opens the shop for its customers, or lets it rest. One that gives no points can't open. */
export function useOpening(account: ScreenData<MerchantAccount>, settings: ReturnType<typeof useShopSettings>) {
  const navigation = useAppNavigation();

  return async (open: boolean): Promise<void> => {
    if (open) {
      const known = await settings.ensure();
      if (!known) return;
      if (pointsOf(known) === null) {
        const goes = await ask('提示', '请先设置线下订单积分比，再开启营业', { yes: '去设置', no: '取消' });
        if (goes) navigation.navigate('ShopOfflineProfitSetting', pointsApplication(known));
        return;
      }
    }
    const { success, message, unanswered } = await apiService.updateMerchantOpenStatus(open);
    // It may have been turned all the same: the platform knows how it stands.
    const now = unanswered ? (await apiService.getMerchantAccount()).data : account.data;
    const isDone = success || (unanswered && now && Boolean(now.is_open) === open);
    if (now) account.put(success ? { ...now, is_open: open } : now);
    showAlert('提示', isDone ? (open ? '店铺已开业' : '店铺已暂停营业') : message || '更新失败', [{ text: '确定' }]);
  };
}
