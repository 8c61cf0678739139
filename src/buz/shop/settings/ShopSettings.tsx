import type { ShopSettings as Settings } from '../../../api/account/shopSettings';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound, meansNotFound, omitInvalidData, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { LoadedFormScreen } from '../../common/LoadedFormScreen';
import { useMerchantAccount } from '../../common/useMerchantAccount';
import { SettingsFormScreen, SHOP_SETTINGS_TITLE, type StoredSettings } from './SettingsFormScreen';

/** Settings for the shop page that customers see. Staff must approve each change. */
export function ShopSettings() {
  const account = useMerchantAccount();
  // Don't use the settings that other screens have loaded, because they may be outdated. An application sends all
  // settings, so it would overwrite newer ones.
  const shop = useScreenData(loadSettingsAndReviewState, { whenEmpty: 'failed' });

  const reloadSettings = async () => {
    const answer = await loadCurrentSettings(shop.data?.settings);
    const { data: settings } = answer;
    if (settings) shop.setData((old) => ({ ...old, settings }));
    return answer;
  };

  return (
    <LoadedFormScreen
      title={SHOP_SETTINGS_TITLE}
      screenData={{
        data: account.data && shop.data && { account: account.data, ...shop.data },
        failure: account.failure ?? shop.failure,
        isSignedOut: account.isSignedOut,
        reload: async () => void (await Promise.all([account.reload(), shop.reload()])),
      }}
    >
      {(stored) => (
        <SettingsFormScreen
          {...stored}
          loadStored={reloadSettings}
          loadAccount={account.loadNow}
          onApplied={() => shop.setData((settings) => ({ ...settings, isUnderReview: true }))}
          onInfoApplied={account.reload}
        />
      )}
    </LoadedFormScreen>
  );
}

/**
 * Loads the current settings. A new shop has none, so the form starts empty.
 *
 * If the shop had settings before, a response without any counts as a failure: saving an empty form would delete them.
 */
async function loadCurrentSettings(known: Partial<Settings> = {}): Promise<StoredSettings> {
  const { data, ...response } = omitInvalidData(await apiService.getShopSettings());
  const mayHaveNone = Object.keys(known).length === 0;
  if (mayHaveNone && meansNotFound(response)) return { success: true, data: {}, isRefused: true };
  return { ...response, data: data ?? (response.success && mayHaveNone ? {} : undefined) };
}

/**
 * Loads the settings and the review status together. Old settings next to a finished review would look as if the review
 * had rejected them.
 */
async function loadSettingsAndReviewState(): Promise<
  ApiResult<{ settings: Partial<Settings>; isUnderReview: boolean }>
> {
  const [{ data: settings, ...response }, { data: review, ...reviewAnswer }] = await Promise.all([
    loadCurrentSettings(),
    apiService
      .getShopSettingsApplyStatus()
      .then((response) => defaultIfNotFound(omitInvalidData(response), { hasPending: false })),
  ]);
  if (!settings) return { ...response, data: undefined };
  if (!reviewAnswer.success) return { ...reviewAnswer, data: undefined };
  return { success: true, data: { settings, isUnderReview: readFlag(review?.hasPending) } };
}
