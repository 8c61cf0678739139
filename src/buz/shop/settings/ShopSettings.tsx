import { apiService } from '../../../api/ApiService';
import { withRecord } from '../../../api/core/ApiResult';
import { useScreenData } from '../../../hooks/useScreenData';
import { StoredForm } from '../../common/StoredForm';
import { useMerchantAccount } from '../../common/useMerchantAccount';
import { SettingsForm, TITLE } from './SettingsForm';

/** How the shop shows itself to its customers. Every change is an application that the platform's staff review. */
export function ShopSettings() {
  const account = useMerchantAccount();
  // Not what other screens have kept of them: an application sends all of them, and would bring back former ones.
  const settings = useScreenData(async () => withRecord(await apiService.getShopSettings()));
  const review = useScreenData(async () => withRecord(await apiService.getShopSettingsApplyStatus()));
  const parts = [account, settings, review];

  return (
    <StoredForm
      title={TITLE}
      of={{
        data:
          account.data && settings.data && review.data
            ? { account: account.data, settings: settings.data, isWaiting: review.data.hasPending }
            : undefined,
        failure: parts.find((each) => each.failure)?.failure,
        signedOut: account.signedOut,
        reload: async () => void (await Promise.all(parts.map((each) => each.reload()))),
      }}
    >
      {(stored) => (
        <SettingsForm {...stored} onApplied={() => review.put({ hasPending: true })} onInfoApplied={account.reload} />
      )}
    </StoredForm>
  );
}
