/*
 * Builds the wallet page from two independent sources, the consumer account and the dividend right
 * summary, so one part can show while the other is still loading or has failed. A signed-out
 * summary request replaces the whole content. Otherwise each source has its own skeleton, content
 * and error card, and a retry reloads both. Of the three entry buttons, only the one for bank
 * cards checks something before it navigates: it needs an account whose is_recommender flag is
 * set.
 */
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
import { DividendRightCard, DividendRightCardSkeleton } from '../../domains/money/DividendRightCard';
import { ReservedCouponsNotice } from '../../domains/money/ReservedCouponsNotice';
import { useConsumerAccount } from '../../hooks/useConsumerAccount';
import { useScreenData } from '../../hooks/useScreenData';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { store } from '../../store/store';
import { CouponPanel } from './CouponPanel';
import { EarningsPanel } from './EarningsPanel';

/** The user's wallet: dividend rights, earnings and coupons, with links to use them. */
export function Wallet() {
  const navigation = useAppNavigation();
  const { account, failure: accountFailure, reload: reloadAccount } = useConsumerAccount();
  // Null and undefined differ here: null counts as loaded and still draws the card, while
  // undefined gives way to the skeleton during loading and to nothing after a failure.
  const dividendRights = useScreenData(apiService.getDividendRightSummary, { whenEmpty: null, whenRefused: null });
  // Both error cards use this one function, so a retry from either card also refreshes the other
  // source.
  const reload = () => {
    reloadAccount();
    void dividendRights.reload();
  };
  const openTalentCentre = () => navigation.navigate('Promote');

  // Works in two stages: make sure that an account is known, then choose the target by its flag.
  // For example, if no account is loaded and the refresh brings one with is_recommender set, the
  // user reaches BankCard without seeing a dialog.
  const handleBankCards = async () => {
    // Created before the first await, so that it belongs to the page on which the user pressed the
    // button.
    const origin = { ...createDialogOrigin(), actionName: '银行卡' };
    const response = account ? undefined : await refreshConsumerAccount();
    if (response?.requiresLogin) return;
    // The variable account belongs to the render in which the button was pressed, so it stays
    // undefined here even after a successful refresh. The store has the current value.
    const known = store.getState().user.consumerAccount;
    if (!known) return showAlert(origin, '提示', response?.message || NO_ANSWER_MESSAGE);
    // The user may have left during the request. Without this check, the navigation or the
    // question would then interrupt another page.
    if (!origin.isPageVisible()) return;
    if (readFlag(known.is_recommender)) return navigation.navigate('BankCard');
    const reason = '只有加入达人才可以使用银行卡提现';
    if (await showConfirm(origin, '提示', reason, { yes: '去达人中心', no: '取消' })) openTalentCentre();
  };

  return (
    <Screen header={<ScreenHeader title="钱包" />}>
      {dividendRights.isSignedOut ? (
        <SignedOutState />
      ) : (
        <>
          {dividendRights.failure && <ErrorCard message={dividendRights.failure} onRetry={reload} />}
          {dividendRights.data !== undefined ? (
            <DividendRightCard summary={dividendRights.data} onPress={() => navigation.navigate('DividendRight')} />
          ) : (
            dividendRights.isLoading && <DividendRightCardSkeleton />
          )}
          <View style={styles.entries}>
            <EntryButton
              icon="xsaoyisao"
              circleColor="peach"
              label="扫码付款"
              onPress={() => navigation.navigate('ScanCode')}
            />
            <EntryButton
              icon="xxiaofeiquan"
              circleColor="butter"
              label="消费券"
              onPress={() => navigation.navigate('Coupon')}
            />
            <EntryButton icon="bankCard" circleColor="sky" label="银行卡" onPress={() => void handleBankCards()} />
          </View>
          {account ? (
            <>
              <EarningsPanel account={account} onOpenCentre={openTalentCentre} />
              <ReservedCouponsNotice />
              <CouponPanel account={account} />
            </>
          ) : !accountFailure ? (
            <BlocksSkeleton heights={[104, 128]} />
          ) : (
            // If both requests have failed, one error card is enough.
            !dividendRights.failure && <ErrorCard message={accountFailure} onRetry={reload} />
          )}
        </>
      )}
    </Screen>
  );
}

interface EntryButtonProps {
  icon: IconName;
  circleColor: PastelColor;
  label: string;
  onPress: () => void;
}

/**
 * The label serves both as the visible text and as the name for screen readers, so the two can't
 * drift apart.
 */
const EntryButton = ({ icon, circleColor, label, onPress }: EntryButtonProps) => (
  <Touchable accessibilityLabel={label} style={styles.entry} onPress={onPress}>
    <IconWithCircle name={icon} size={32} circleColor={circleColor} strokeWidth={1.75} />
    <AppText kind="small">{label}</AppText>
  </Touchable>
);

/**
 * With flex 1, the entries share the row equally, whatever the length of their labels.
 */
const styles = StyleSheet.create({
  entries: { flexDirection: 'row' },
  entry: { flex: 1, minHeight: 88, alignItems: 'center', justifyContent: 'center', gap: space.m },
});
