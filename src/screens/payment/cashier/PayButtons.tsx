/*
 * Turns the mode of the bill into a set of payment buttons and passes each press to the cashier.
 * The cashier's busy value names the payment that is running: it puts the spinner on the matching
 * button and disables the others, so that a second payment can't be started from here meanwhile.
 * The buttons don't wait for a result themselves; they learn of progress only when busy changes.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { formatYuan } from '../../../services/formats/money';
import type { Bill } from '../../../services/payment/bill';
import type { Cashier, Channel } from './useCashier';

interface Props {
  bill: Bill;
  cashier: Cashier;
  /**
   * For PayButtons this is the caller's own block, such as a shop that can't be paid. The channel
   * buttons receive it already combined with the busy state.
   */
  disabled: boolean;
}

/** Shows the payment methods for the bill. Each button says what it takes, such as "消费券 ¥10.00 + 微信支付 ¥5.00". */
export function PayButtons({ bill, cashier, disabled }: Props) {
  const { busy, handlePayFullCoupon, handlePayCombo } = cashier;
  // Compared with undefined because busy holds a name while a payment runs, not a boolean.
  const off = disabled || busy !== undefined;
  // Passes on the combined flag in place of the original one, so the channel buttons also stop
  // while a coupon payment is running.
  const channels = { bill, cashier, disabled: off };

  switch (bill.mode) {
    case 'channel':
      return (
        <Group label="请确认金额后，使用微信或支付宝完成付款">
          <ChannelButtons {...channels} />
        </Group>
      );
    // The coupon button stays visible but can't be pressed in this mode, whatever the cashier is
    // doing. WeChat and Alipay therefore get the large buttons.
    case 'noCoupons':
      return (
        <View style={styles.page}>
          <Button disabled kind="outline" label="使用消费券付款" />
          <Group label="使用微信或支付宝支付">
            <ChannelButtons {...channels} />
          </Group>
        </View>
      );
    // Coupons can cover the whole amount here, so the main button shows bill.amount and needs no
    // second payment method.
    case 'coupons':
      return (
        <View style={styles.page}>
          <Button
            label={busy === 'coupon' ? '处理中...' : `使用消费券付款 ${formatYuan(bill.amount)}`}
            busy={busy === 'coupon'}
            disabled={off}
            onPress={() => void handlePayFullCoupon()}
          />
          <Group label="或直接使用微信/支付宝付款">
            <ChannelTiles {...channels} way="支付" />
          </Group>
        </View>
      );
    // The two main buttons use coupons plus one channel, while the tiles below charge the whole
    // amount to the channel. Their busy values differ, "combined wechat" against "wechat", so the
    // spinner appears on the button that was pressed and not on both WeChat buttons.
    case 'combined': {
      const coupons = `消费券 ${formatYuan(bill.coupons)}`;
      const rest = formatYuan(bill.rest);
      return (
        <View style={styles.page}>
          <View style={styles.group}>
            <Button
              label={`${coupons} + 微信支付 ${rest}`}
              icon="xweixin"
              busy={busy === 'combined wechat'}
              disabled={off}
              style={styles.long}
              onPress={() => void handlePayCombo('wechat')}
            />
            <Button
              kind="outline"
              label={`${coupons} + 支付宝支付 ${rest}`}
              icon="alipay"
              iconColor="alipay"
              busy={busy === 'combined alipay'}
              disabled={off}
              style={styles.long}
              onPress={() => void handlePayCombo('alipay')}
            />
          </View>
          <Group label="或直接微信/支付宝全额支付（不消耗消费券）">
            <ChannelTiles quiet {...channels} way="全额支付" />
          </Group>
        </View>
      );
    }
    // Nothing can be paid for in this mode, so no buttons are drawn.
    case 'empty':
      return null;
  }
}

/**
 * The order here is the order on the screen. "as const" keeps the exact strings, because a channel
 * is also used as the name of a color for its icon; a new channel would need a color of the same
 * name. The large buttons show "¥—" while the amount is zero, so that nobody reads it as a price.
 */
const CHANNELS = [
  { channel: 'wechat', name: '微信', icon: 'xweixin' },
  { channel: 'alipay', name: '支付宝', icon: 'alipay' },
] as const satisfies { channel: Channel; name: string; icon: string }[];

/** Large buttons for WeChat and Alipay, used when the user can't pay with coupons. */
const ChannelButtons = ({ bill, cashier, disabled }: Props) =>
  CHANNELS.map(({ channel, name, icon }) => (
    <Button
      key={channel}
      kind={channel === 'wechat' ? 'primary' : 'outline'}
      icon={icon}
      iconColor={channel === 'wechat' ? undefined : channel}
      label={`${name}支付 ${bill.amount > 0 ? formatYuan(bill.amount) : '¥—'}`}
      busy={cashier.busy === channel}
      disabled={disabled}
      onPress={() => void cashier.handlePayByChannel(channel)}
    />
  ));

/** Small buttons that pay the whole amount with WeChat or Alipay, for users who want to keep their coupons. */
const ChannelTiles = ({ bill, cashier, disabled, way, quiet }: Props & { way: string; quiet?: boolean }) => (
  <View style={styles.tiles}>
    {CHANNELS.map(({ channel, name, icon }) => (
      <Touchable
        key={channel}
        accessibilityLabel={`${name}${way} ${formatYuan(bill.amount)}`}
        disabled={disabled}
        pressEffect="sunken"
        style={[styles.tile, quiet && styles.quiet, disabled && cashier.busy !== channel && styles.off]}
        onPress={() => void cashier.handlePayByChannel(channel)}
      >
        <View style={styles.name}>
          {cashier.busy === channel ? <Spinner size={18} /> : <Icon name={icon} size={18} color={channel} />}
          <AppText kind="small" strong>
            {name}
            {way}
          </AppText>
        </View>
        <Amount size="xs" value={bill.amount} />
      </Touchable>
    ))}
  </View>
);

/**
 * Puts a caption above related buttons, with less space between them than between the groups of a
 * page.
 */
function Group({ label, children }: { label: string; children: React.ReactNode }) {
  return (
    <View style={styles.group}>
      <AppText kind="small" color="textSoft" center>
        {label}
      </AppText>
      {children}
    </View>
  );
}

/**
 * "off" fades a disabled tile, except the one whose payment is running: that tile stays at full
 * strength, so its spinner stands out.
 */
const styles = StyleSheet.create({
  page: { gap: space.l },
  group: { gap: space.s },
  /** Padding for a label that wraps to two lines on a small phone. */
  long: { paddingHorizontal: space.m, paddingVertical: space.m },
  tiles: { flexDirection: 'row', gap: space.s },
  tile: {
    flex: 1,
    minHeight: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.card,
  },
  /**
   * Makes the buttons for paying without coupons less prominent than the combined payment, because most users want to
   * use their coupons.
   */
  quiet: { minHeight: 52, backgroundColor: colors.transparent },
  off: { opacity: 0.5 },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
