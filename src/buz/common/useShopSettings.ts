import type { ShopSettings } from '../../api/account/shopSettings';
import { apiService } from '../../api/ApiService';
import { omitInvalidData, REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readNumber } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';

/** Loads the approved settings of the user's shop. The result is an empty object if staff haven't approved any yet. */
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
   * Returns the settings, and loads them first if they are empty. If that fails, shows the reason and returns
   * undefined.
   */
  const ensureLoaded = async (origin: DialogOrigin): Promise<Partial<ShopSettings> | undefined> => {
    if (settings.data && Object.keys(settings.data).length > 0) return settings.data;
    const { success, data, message = REQUEST_FAILED_MESSAGE, requiresLogin } = await settings.loadNow();
    if (requiresLogin) return undefined;
    if (success && data) return data;
    showAlert(origin, '提示', message);
    return undefined;
  };

  return { ...settings, ensureLoaded };
}

/**
 * Returns the percentage of a payment at the counter that the customer gets back as points, or null if it isn't set.
 */
export const getPointsPercent = ({ offline_profit_ratio }: Partial<ShopSettings>): number | null =>
  readNumber(offline_profit_ratio);

/** Returns the route parameters for the page where the merchant changes the percentage of points. */
export const getPointsSettingRouteParams = (settings: Partial<ShopSettings>) => ({
  profitRatio: getPointsPercent(settings) ?? 0,
  changeCountThisYear: readNumber(settings.offline_profit_change_count_this_year) ?? 0,
});
