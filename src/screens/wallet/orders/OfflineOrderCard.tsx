import { StyleSheet, View } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { InstalmentProgress } from '../../../components/figures/InstalmentProgress';
import { Icon } from '../../../components/icons/Icon';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { colors, space } from '../../../components/tokens';
import { SlipFact, SlipLabel } from '../../../domains/money/SlipFact';
import {
  consumerDividendRightYuan,
  dividendFormula,
  hasDividendEnded,
  paidPeriodsOf,
} from '../../../services/wallet/offlineDividend';
import { methodOf, placeOf, STATUSES, unpaidWord } from '../../../services/wallet/orderWords';

interface Props {
  order: OfflineOrder;
  onPress: () => void;
  onOpenSchedule: () => void;
}

/** A payment at a counter as a ticket: what was paid, and below the tear line what comes back of it. */
export function OfflineOrderCard({ order, onPress, onOpenSchedule }: Props) {
  const shopName = readText(order.shopName);
  const shopAddress = readText(order.shopAddress);
  const place = placeOf(order);
  const paid = paidPeriodsOf(order);
  const ended = hasDividendEnded(order);
  const unpaid = unpaidWord(order);
  return (
    <Card unpadded style={styles.card}>
      <Touchable pressEffect="background" style={styles.order} onPress={onPress}>
        <View style={styles.head}>
          <Icon name="xsaoyisao" size={20} />
          <AppText kind="title" numberOfLines={2} style={styles.fill}>
            {shopName}
          </AppText>
          <AppText kind="small" color="textSoft">
            {unpaid ?? STATUSES[order.status]}
          </AppText>
        </View>
        {shopAddress !== '' && <SlipFact label="店铺地址" value={shopAddress} lines={2} />}
        {place !== '' && <SlipFact label="城市/地区" value={place} />}
        <SlipFact label="支付订单号" value={readText(order.paymentOrderNo) || '-'} />
        <SlipFact label="支付方式" value={methodOf(order)} />
        <View style={styles.sum}>
          <SlipLabel text={unpaid ? '订单金额' : '支付金额'} />
          <Amount size="m" value={order.amount} />
        </View>
      </Touchable>
      {!unpaid && (
        <>
          <TicketDivider />
          <View style={styles.dividend}>
            <View style={styles.sum}>
              <SlipLabel text="分红权" />
              <View style={styles.fill}>
                <Amount size="m" color="accentText" value={consumerDividendRightYuan(order)} />
                <AppText kind="small" color="textFaint" style={styles.digits}>
                  {dividendFormula(order)}
                </AppText>
              </View>
            </View>
            <InstalmentProgress paid={paid} />
            <View style={styles.periods}>
              <AppText kind="small" color="textSoft">
                已分红期数 <NumberText size="xs">{paid}</NumberText> 期
              </AppText>
              {!readFlag(order.isRefunded) && <TextLink hasArrow label="查看订单分红" onPress={onOpenSchedule} />}
            </View>
          </View>
        </>
      )}
      <View style={styles.foot}>
        <AppText kind="small" color="textFaint" style={styles.digits}>
          {readText(order.createdAt)}
        </AppText>
        {!unpaid && (
          <AppText kind="small" strong color={ended ? 'success' : 'accentText'}>
            {readFlag(order.isRefunded) ? '已退款' : ended ? '已结束' : '进行中'}
          </AppText>
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.xs, padding: space.l, paddingTop: space.m, paddingBottom: space.s },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: space.xs },
  fill: { flex: 1 },
  digits: { fontVariant: ['tabular-nums'] },
  sum: { flexDirection: 'row', alignItems: 'baseline', gap: space.m },
  dividend: { gap: space.s, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.xs },
  periods: {
    minHeight: 40,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
  },
  foot: {
    minHeight: 40,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
