/*
 * Shows a card that works as one large switch for coupon payments. The state comes from the loaded
 * merchant account; a press asks for confirmation, sends the opposite state and shows an alert if
 * that fails. As long as the state is unknown, the same press reloads the account instead.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { SwitchIndicator } from '../../components/controls/SwitchRow';
import { LoadableText } from '../../components/page/LoadableText';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { ScreenData } from '../../hooks/useScreenData';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useShopSettingSwitch } from '../common/useShopSettingSwitch';

/** Lets the merchant decide whether customers can pay with coupons. */
export function CouponPaymentSwitch({ account }: { account: ScreenData<MerchantAccount> }) {
  // Reloading and switching share this flag, which also disables the card, so neither can be
  // started by a press while the other is running.
  const { busy, run } = useOneAtATime();
  const { isOn, switchTo } = useShopSettingSwitch(account, {
    // Only an explicit false means off. A shop without this field counts as on.
    readIsOn: (shop) => shop.universal_exchange_coupon_enabled !== false,
    getChanges: (enabled) => ({ universal_exchange_coupon_enabled: enabled }),
    send: (enabled) => apiService.setUniversalExchangeCouponEnabled({ enabled }),
    failureMessage: '保存失败',
  });
  // Compared with undefined, because false is a known state too.
  const isKnown = isOn !== undefined;

  const handlePress = async () => {
    if (!isKnown) return run(account.reload);
    const [title, question] = isOn
      ? ['关闭通兑消费券收款？', '关闭后，顾客扫码付款将无法使用消费券，仅支持微信或支付宝。确定要关闭吗？']
      : ['开启通兑消费券收款？', '开启后，顾客可在收银台使用消费券向本店付款。确定要开启吗？'];
    // The confirmation is part of the task, so the card stays busy while the question is open. The
    // new state is the opposite of the one the question was about.
    await run(async (origin) => {
      if (!(await showConfirm(origin, title!, question!, { no: '取消' }))) return;
      // The result is the message to show, or something falsy if there is nothing to report.
      const failure = await switchTo(!isOn);
      if (failure) showAlert({ ...origin, actionName: '通兑消费券收款' }, '提示', failure);
    });
  };

  // Without a known state the card is announced as a button, since a press then reloads and
  // switches nothing. The caption has three stages: a loading placeholder, an ellipsis while the
  // state is unknown or being changed, and then on or off.
  return (
    <Touchable
      accessibilityRole={isKnown ? 'switch' : 'button'}
      accessibilityLabel="通兑消费券收款"
      aria-checked={isOn}
      aria-busy={busy}
      disabled={busy}
      onPress={() => void handlePress()}
    >
      <Card style={styles.card}>
        <View style={styles.words}>
          <AppText kind="title">通兑消费券收款</AppText>
          <AppText kind="small" color="textSoft">
            关闭后，顾客扫码付款时不可使用消费券，仅支持微信或支付宝
          </AppText>
        </View>
        <View style={styles.state}>
          <SwitchIndicator on={isOn} busy={busy} />
          <LoadableText kind="caption" strong letters={3}>
            {account.isLoading ? undefined : !isKnown || busy ? '…' : isOn ? '已开启' : '已关闭'}
          </LoadableText>
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  words: { flex: 1 },
  state: { alignItems: 'center', gap: space.xs },
});
