import { apiService } from '../../../api/ApiService';
import { withRecord } from '../../../api/core/ApiResult';
import { Failed, Loading, SignedOut } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useScreenData } from '../../../hooks/useScreenData';
import { useMerchantAccount } from '../../common/useMerchantAccount';
import { useShopSettings } from '../../common/useShopSettings';
import { SettingsForm, TITLE } from './SettingsForm';

/** How the shop shows itself to its customers. Every change is an application that the platform's staff review. */
export function ShopSettings() {
  const account = useMerchantAccount();
  const settings = useShopSettings();
  const review = useScreenData(async () => withRecord(await apiService.getShopSettingsApplyStatus()));

  if (account.data && settings.data && review.data) {
    return (
      <SettingsForm
        account={account.data}
        settings={settings.data}
        isWaiting={review.data.hasPending}
        onApplied={() => review.put({ hasPending: true })}
        onInfoApplied={account.reload}
      />
    );
  }
  const parts = [account, settings, review];
  const failure = parts.find((each) => each.failure)?.failure;
  const retry = () => void Promise.all(parts.map((each) => each.reload()));
  return (
    <Screen header={<ScreenHeader title={TITLE} />}>
      {account.signedOut ? <SignedOut /> : failure ? <Failed message={failure} onRetry={retry} /> : <Loading />}
    </Screen>
  );
}
