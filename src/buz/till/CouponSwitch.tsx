/*
 * Shows whether the shop accepts coupons and lets the merchant change that after a confirmation.
 * The account data is the source of the state; a change is written to it only after the server has
 * confirmed it. If no answer arrives, the account is loaded again, and if that fails too, the
 * state counts as unknown. In that state, a press reloads the account instead of switching.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import { withRecord } from '../../api/core/ApiResult';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Switch } from '../../components/controls/SwitchRow';
import { Told } from '../../components/page/Told';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { ScreenData } from '../../hooks/useScreenData';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';

/**
 * Anything but an explicit false counts as on, even a missing account. That is why `isOn` also
 * requires `isKnown`.
 */
const isEnabled = (account?: MerchantAccount) => account?.universal_exchange_coupon_enabled !== false;

/** Whether customers may pay the shop with their coupons. */
export function CouponSwitch({ account }: { account: ScreenData<MerchantAccount> }) {
  const { busy, run } = useOneAtATime();
  /** How the shop stood before a change whose outcome nobody knows: it says nothing any more. */
  const [outdated, setOutdated] = useState<MerchantAccount>();
  // Compares by reference, so as soon as another account object arrives, the state is known again
  // without `outdated` being reset.
  const isKnown = account.data !== undefined && account.data !== outdated;
  const isOn = isKnown && isEnabled(account.data);

  const turn = async () => {
    const enabled = !isOn;
    const { success, message, unanswered } = await apiService.setUniversalExchangeCouponEnabled({ enabled });
    if (success) return account.change((data) => ({ ...data, universal_exchange_coupon_enabled: enabled }));
    // An answered failure means that the old state still holds, so the message is enough.
    if (!unanswered) return showAlert('提示', message || '保存失败');
    // It may have been turned all the same: the platform knows how it stands.
    const { data: now } = withRecord(await apiService.getMerchantAccount());
    if (now) account.put(now);
    else setOutdated(account.data);
    // Judges by the state found, not by the lost answer. When turning off, a loaded account that
    // is off means success and shows no alert; one that is still on shows "保存失败，请重试".
    if (!now || isEnabled(now) !== enabled) showAlert('提示', now ? '保存失败，请重试' : '暂未收到结果，请稍后查看');
  };
  const press = async () => {
    if (!isKnown) return run(account.reload);
    const [title, question] = isOn
      ? ['关闭通兑消费券收款？', '关闭后，顾客扫码付款将无法使用消费券，仅支持微信或支付宝。确定要关闭吗？']
      : ['开启通兑消费券收款？', '开启后，顾客可在收银台使用消费券向本店付款。确定要开启吗？'];
    // The question is asked outside `run`, so the card becomes busy only once the merchant has
    // agreed.
    if (await ask(title!, question!, { no: '取消' })) await run(turn);
  };

  return (
    <Touchable
      accessibilityRole={isKnown ? 'switch' : 'button'}
      accessibilityLabel="通兑消费券收款"
      aria-checked={isKnown ? isOn : undefined}
      aria-busy={busy}
      disabled={busy}
      onPress={() => void press()}
    >
      <Card style={styles.card}>
        <View style={styles.words}>
          <AppText kind="title">通兑消费券收款</AppText>
          <AppText kind="small" color="textSoft">
            关闭后，顾客扫码付款时不可使用消费券，仅支持微信或支付宝
          </AppText>
        </View>
        <View style={styles.state}>
          <Switch on={isKnown ? isOn : undefined} busy={busy} />
          <Told kind="caption" strong letters={3}>
            {account.coming ? undefined : !isKnown || busy ? '…' : isOn ? '已开启' : '已关闭'}
          </Told>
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
