import type { ShopSettings } from '../../api/account/shopSettings';
import { apiService } from '../../api/ApiService';
import { omitInvalidData, REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readNumber } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';

/** What holds for the shop, as the platform's staff have approved it. A new shop may have none yet. */
export function useShopSettings() {
  const settings = useScreenData<Partial<ShopSettings>>(
    async () => omitInvalidData(await apiService.getShopSettings()),
    {
      sharedKey: 'shop settings',
      whenEmpty: {},
      whenRefused: {},
    },
  );

  /**
   * For what must not begin without them: asks again where there were none, or none came, and tells why when they still
   * don't come.
   */
  const ensure = async (origin: DialogOrigin): Promise<Partial<ShopSettings> | undefined> => {
    if (settings.data && Object.keys(settings.data).length > 0) return settings.data;
    const { success, data, message = REQUEST_FAILED_MESSAGE, requiresLogin } = await settings.loadNow();
    if (requiresLogin) return undefined;
    if (success && data) return data;
    showAlert(origin, '提示', message);
    return undefined;
  };

  return { ...settings, ensure };
}

/** Percent of each counter payment that comes back as points; null while the shop has set none. */
export const pointsOf = ({ offline_profit_ratio }: Partial<ShopSettings>): number | null =>
  readNumber(offline_profit_ratio);

/** What the application for other points starts from. */
export const pointsApplication = (settings: Partial<ShopSettings>) => ({
  profitRatio: pointsOf(settings) ?? 0,
  changeCountThisYear: readNumber(settings.offline_profit_change_count_this_year) ?? 0,
});
