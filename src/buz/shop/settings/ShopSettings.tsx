import type { ShopSettings as Settings } from '../../../api/account/shopSettings';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound, meansNotFound, omitInvalidData, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { StoredForm } from '../../common/StoredForm';
import { useMerchantAccount } from '../../common/useMerchantAccount';
import { SettingsForm, TITLE, type StoredSettings } from './SettingsForm';

/** How the shop shows itself to its customers. Every change is an application that the platform's staff review. */
export function ShopSettings() {
  const account = useMerchantAccount();
  // Not what other screens have kept of them: an application sends all of them, and would bring back former ones.
  const shop = useScreenData(loadSettings, { whenEmpty: 'failed' });

  const read = async () => {
    const answer = await readSettings(shop.data?.settings);
    const { data: settings } = answer;
    if (settings) shop.setData((old) => ({ ...old, settings }));
    return answer;
  };

  return (
    <StoredForm
      title={TITLE}
      of={{
        data: account.data && shop.data && { account: account.data, ...shop.data },
        failure: account.failure ?? shop.failure,
        isSignedOut: account.isSignedOut,
        reload: async () => void (await Promise.all([account.reload(), shop.reload()])),
      }}
    >
      {(stored) => (
        <SettingsForm
          {...stored}
          read={read}
          readAccount={account.loadNow}
          onApplied={() => shop.setData((settings) => ({ ...settings, isWaiting: true }))}
          onInfoApplied={account.reload}
        />
      )}
    </StoredForm>
  );
}

/**
 * A new shop has none yet, and sets its first ones here. Of one that had some, an answer without any has told nothing: what
 * is sent over that would empty the shop.
 */
async function readSettings(known: Partial<Settings> = {}): Promise<StoredSettings> {
  const { data, ...answer } = omitInvalidData(await apiService.getShopSettings());
  const mayHaveNone = Object.keys(known).length === 0;
  if (mayHaveNone && meansNotFound(answer)) return { success: true, data: {}, isRefused: true };
  return { ...answer, data: data ?? (answer.success && mayHaveNone ? {} : undefined) };
}

/** Both at once: settings from before a review, beside its end, would look like a refusal. */
async function loadSettings(): Promise<ApiResult<{ settings: Partial<Settings>; isWaiting: boolean }>> {
  const [{ data: settings, ...answer }, { data: review, ...reviewAnswer }] = await Promise.all([
    readSettings(),
    apiService
      .getShopSettingsApplyStatus()
      .then((answer) => defaultIfNotFound(omitInvalidData(answer), { hasPending: false })),
  ]);
  if (!settings) return { ...answer, data: undefined };
  if (!reviewAnswer.success) return { ...reviewAnswer, data: undefined };
  return { success: true, data: { settings, isWaiting: readFlag(review?.hasPending) } };
}
