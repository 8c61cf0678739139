import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import type { ScreenData } from '../../hooks/useScreenData';
import { ask, tell } from '../../platform/alerts/ask';
import { press } from '../../platform/alerts/matter';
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
    const pressed = { ...press(), called: '营业状态' };
    if (open) {
      const known = await settings.ensure(pressed);
      if (!known) return;
      if (pointsOf(known) === null) {
        const goes = await ask(pressed, '提示', '请先设置线下订单积分比，再开启营业', { yes: '去设置', no: '取消' });
        if (goes) navigation.navigate('ShopOfflineProfitSetting', pointsApplication(known));
        return;
      }
    }
    const failure = await turn(open);
    tell(pressed, '提示', failure ?? (open ? '店铺已开业' : '店铺已暂停营业'), [{ text: '确定' }]);
  };
  return { isOpen: on, turn: change };
}
