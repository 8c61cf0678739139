import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import type { IconName } from '../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../components/icons/IconWithCircle';
import { ErrorCard, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { DividendRightCard, PaleDividendRights } from '../../domains/money/DividendRightCard';
import { HeldCoupons } from '../../domains/money/HeldCoupons';
import { useConsumerAccount } from '../../hooks/useConsumerAccount';
import { useScreenData } from '../../hooks/useScreenData';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { store } from '../../store/store';
import { CouponPanel } from './CouponPanel';
import { EarningsPanel } from './EarningsPanel';

/** Everything that the consumer owns on the platform, and the ways to use it. */
export function Wallet() {
  const navigation = useAppNavigation();
  const { account, failure: accountFailure, reload: reloadAccount } = useConsumerAccount();
  const rights = useScreenData(apiService.getDividendRightSummary, { whenEmpty: null, whenRefused: null });
  const reload = () => {
    reloadAccount();
    void rights.reload();
  };
  const openTalentCentre = () => navigation.navigate('Promote');

  const handleBankCards = async () => {
    const origin = { ...createDialogOrigin(), actionName: '银行卡' };
    const answer = account ? undefined : await refreshConsumerAccount();
    if (answer?.requiresLogin) return;
    const known = store.getState().user.consumerAccount;
    if (!known) return showAlert(origin, '提示', answer?.message || NO_ANSWER_MESSAGE);
    if (!origin.isPageVisible()) return;
    if (readFlag(known.is_recommender)) return navigation.navigate('BankCard');
    const reason = '只有加入达人才可以使用银行卡提现';
    if (await showConfirm(origin, '提示', reason, { yes: '去达人中心', no: '取消' })) openTalentCentre();
  };

  return (
    <Screen header={<ScreenHeader title="钱包" />}>
      {rights.isSignedOut ? (
        <SignedOutState />
      ) : (
        <>
          {rights.failure && <ErrorCard message={rights.failure} onRetry={reload} />}
          {rights.data !== undefined ? (
            <DividendRightCard summary={rights.data} onPress={() => navigation.navigate('DividendRight')} />
          ) : (
            rights.isLoading && <PaleDividendRights />
          )}
          <View style={styles.entries}>
            <Entry icon="xsaoyisao" light="peach" label="扫码付款" onPress={() => navigation.navigate('ScanCode')} />
            <Entry icon="xxiaofeiquan" light="butter" label="消费券" onPress={() => navigation.navigate('Coupon')} />
            <Entry icon="bankCard" light="sky" label="银行卡" onPress={() => void handleBankCards()} />
          </View>
          {account ? (
            <>
              <EarningsPanel account={account} onOpenCentre={openTalentCentre} />
              <HeldCoupons />
              <CouponPanel account={account} />
            </>
          ) : !accountFailure ? (
            <BlocksSkeleton heights={[104, 128]} />
          ) : (
            // One card is enough when both are missing.
            !rights.failure && <ErrorCard message={accountFailure} onRetry={reload} />
          )}
        </>
      )}
    </Screen>
  );
}

interface EntryProps {
  icon: IconName;
  light: PastelColor;
  label: string;
  onPress: () => void;
}

const Entry = ({ icon, light, label, onPress }: EntryProps) => (
  <Touchable accessibilityLabel={label} style={styles.entry} onPress={onPress}>
    <IconWithCircle name={icon} size={32} circleColor={light} strokeWidth={1.75} />
    <AppText kind="small">{label}</AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  entries: { flexDirection: 'row' },
  entry: { flex: 1, minHeight: 88, alignItems: 'center', justifyContent: 'center', gap: space.m },
});
