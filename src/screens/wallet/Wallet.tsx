import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import type { GlyphName } from '../../components/icons/glyphs';
import { LitIcon, type Light } from '../../components/icons/LitIcon';
import { FailedCard, SignedOut } from '../../components/page/PageState';
import { PaleParts } from '../../components/page/Pale';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { DividendRightCard, PaleDividendRights } from '../../domains/money/DividendRightCard';
import { HeldCoupons } from '../../domains/money/HeldCoupons';
import { useConsumerAccount } from '../../hooks/useConsumerAccount';
import { useScreenData } from '../../hooks/useScreenData';
import { ask, tell } from '../../platform/alerts/ask';
import { press } from '../../platform/alerts/matter';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { store } from '../../store/store';
import { CouponPanel } from './CouponPanel';
import { EarningsPanel } from './EarningsPanel';

/** Everything that the consumer owns on the platform, and the ways to use it. */
export function Wallet() {
  const navigation = useAppNavigation();
  const { account, failure: accountFailure, reload: reloadAccount } = useConsumerAccount();
  const rights = useScreenData(apiService.getDividendRightSummary, { none: null, refused: null });
  const reload = () => {
    reloadAccount();
    void rights.reload();
  };
  const openTalentCentre = () => navigation.navigate('Promote');

  const handleBankCards = async () => {
    const pressed = { ...press(), called: '银行卡' };
    const answer = account ? undefined : await refreshConsumerAccount();
    if (answer?.requiresLogin) return;
    const known = store.getState().user.consumerAccount;
    if (!known) return tell(pressed, '提示', answer?.message || NO_ANSWER_MESSAGE);
    if (!pressed.isFocused()) return;
    if (readFlag(known.is_recommender)) return navigation.navigate('BankCard');
    const reason = '只有加入达人才可以使用银行卡提现';
    if (await ask(pressed, '提示', reason, { yes: '去达人中心', no: '取消' })) openTalentCentre();
  };

  return (
    <Screen header={<ScreenHeader title="钱包" />}>
      {rights.signedOut ? (
        <SignedOut />
      ) : (
        <>
          {rights.failure && <FailedCard message={rights.failure} onRetry={reload} />}
          {rights.data !== undefined ? (
            <DividendRightCard summary={rights.data} onPress={() => navigation.navigate('DividendRight')} />
          ) : (
            rights.coming && <PaleDividendRights />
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
            <PaleParts heights={[104, 128]} />
          ) : (
            // One card is enough when both are missing.
            !rights.failure && <FailedCard message={accountFailure} onRetry={reload} />
          )}
        </>
      )}
    </Screen>
  );
}

interface EntryProps {
  icon: GlyphName;
  light: Light;
  label: string;
  onPress: () => void;
}

const Entry = ({ icon, light, label, onPress }: EntryProps) => (
  <Touchable accessibilityLabel={label} style={styles.entry} onPress={onPress}>
    <LitIcon name={icon} size={32} light={light} strokeWidth={1.75} />
    <AppText kind="small">{label}</AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  entries: { flexDirection: 'row' },
  entry: { flex: 1, minHeight: 88, alignItems: 'center', justifyContent: 'center', gap: space.m },
});
