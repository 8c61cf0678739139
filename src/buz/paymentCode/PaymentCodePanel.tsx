/*
 * Draws the payment code in one of three states. A link is shown as a code, with the amount added
 * to it if there is one. Without a link, a reason leads to an explanation with a retry button, and
 * without either the code area shows its loading text. A link takes precedence over a reason, so a
 * code that is already there stays visible. The amount is printed below in all three states.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { QrCode } from '../../components/figures/QrCode';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { addAmountToLink } from './paymentLink';
import type { PaymentLink } from './usePaymentLink';

/**
 * The link, the reason and the retry function arrive together from the payment link hook; this
 * panel holds no state of its own.
 */
interface Props {
  paymentLink: PaymentLink;
  /** The amount in the code. Empty if the customer enters the amount. */
  amount: string;
}

/** Shows the shop's payment code on white, so that cameras can read it, or the reason why there is none. */
export const PaymentCodePanel = ({ paymentLink: { link, reason, retry }, amount }: Props) => (
  <View style={styles.plate}>
    {!link && reason ? (
      <CodeUnavailable reason={reason} retry={retry} />
    ) : (
      <>
        <QrCode
          label="收款码"
          text={link && addAmountToLink(link, amount)}
          loadingText="正在加载商家信息..."
          size={220}
        />
        <AppText kind="small" strong={!amount} color={amount ? 'textSoft' : 'text'} center style={styles.hint}>
          推荐使用云音响播放收款信息
        </AppText>
        {!amount && (
          <AppText kind="caption" color="textSoft" center>
            当前二维码支持微信、支付宝、消费券买单
          </AppText>
        )}
      </>
    )}
    {amount !== '' && (
      <View style={styles.amount}>
        <AppText strong>金额</AppText>
        <Amount size="l" value={amount} />
      </View>
    )}
  </View>
);

/**
 * Replaces the code completely, so that nothing on the panel can be scanned, and says so in the
 * last line, in case the merchant shows this page to customers.
 */
const CodeUnavailable = ({ reason, retry }: { reason: string; retry: () => void }) => (
  <>
    <View style={styles.sign}>
      <Icon name="xjinggao" size={36} color="warning" />
    </View>
    <AppText kind="heading" center style={styles.hint}>
      暂不可用收款码
    </AppText>
    <AppText color="textSoft" center style={styles.reason}>
      {reason}
    </AppText>
    <Button label="重试" icon="refresh" kind="ink" size="small" style={styles.hint} onPress={retry} />
    <AppText kind="small" color="warning" center style={styles.warning}>
      以下不会出现可扫二维码，请勿对外展示本页代替正式收款码
    </AppText>
  </>
);

/**
 * The negative margin of the amount cancels the horizontal padding of the plate, so both must use
 * the same spacing. The plate centres its children, so the warning has to stretch itself;
 * otherwise its top line would be only as wide as the text. The minimum height lets the plate grow
 * with longer content.
 */
const styles = StyleSheet.create({
  plate: {
    minHeight: 288,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: space.l,
    paddingTop: space.xl,
    paddingHorizontal: space.l,
    paddingBottom: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  hint: { marginTop: space.m },
  // On small phones, long amounts need the whole width of the panel.
  amount: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'center',
    columnGap: space.s,
    marginTop: space.xs,
    marginHorizontal: -space.l,
  },
  sign: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.warningSoft,
  },
  reason: { marginTop: space.xs },
  warning: {
    alignSelf: 'stretch',
    marginTop: space.m,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
