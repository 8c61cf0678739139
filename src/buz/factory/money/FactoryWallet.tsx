/*
 * Shows the factory's balance and recent orders for one sales channel at a time. The selected
 * channel is the only state, and the wallet's figures, the word for income and the listed orders
 * all follow from it. From here the user goes on to the ledger of the same channel, to the details
 * of an order or to the withdrawal account.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { EmptyCard } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, FILL_ROW, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import type { FactoryChannel } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { BalanceCard } from '../../common/BalanceCard';
import { RECENT_ORDERS, SAMPLE_WALLETS, SETTLEMENT_STATUSES, toSampleFactoryOrder } from './wallets';

/**
 * The order of the keys is the order of the segments. The labels are read from the wallets, so a
 * segment and the title of the balance card match. `as const` keeps the keys as channel names; as
 * plain strings they wouldn't fit `setType`.
 */
const CHANNELS = (['union', 'tavrin'] as const).map((key) => ({ key, label: SAMPLE_WALLETS[key].label }));

/** The factory's balance in each sales channel, with sample data. */
export function FactoryWallet() {
  const { navigate } = useAppNavigation();
  const [type, setType] = useState<FactoryChannel>('union');
  // Read again on each render, so a change of channel replaces all figures together. `incomeLabel`
  // is the channel's own word for its income and appears in the totals as well as on each order.
  const { label, incomeLabel, withdrawable, totalCommission, frozen } = SAMPLE_WALLETS[type];
  // Keeps the order of `RECENT_ORDERS`. If the channel has none, an empty card takes the place of
  // the list.
  const orders = RECENT_ORDERS.filter((order) => order.type === type);
  const handleWithdraw = () => {
    // A balance of 0 or less ends here with a message, and the `return` keeps the navigation below
    // from following it. Any positive balance goes on.
    if (withdrawable <= 0) return presentAlert('提示', '当前无可提现金额');
    navigate('BuzWithdrawAccount');
  };
  // The link to the ledger carries `type`, so that it opens for the selected channel.
  // `toSampleFactoryOrder` runs when an order is pressed, not while the list renders.
  return (
    <Screen
      header={<ScreenHeader sample title="我的钱包" />}
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      <SegmentedControl options={CHANNELS} selectedKey={type} onSelect={setType} />
      <BalanceCard
        icon={type === 'union' ? 'xshangcheng' : 'xgouwuche'}
        title={`${label}钱包`}
        endContent={<TextLink hasArrow label="全部明细" onPress={() => navigate('FactoryWalletDetails', { type })} />}
        label="可提现"
        balance={withdrawable}
        onWithdraw={handleWithdraw}
        totals={[
          { label: `总${incomeLabel}`, value: totalCommission },
          { label: '冻结中', value: frozen },
        ]}
      />
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        最近订单
      </AppText>
      {orders.length === 0 && <EmptyCard icon="xgouwuche" title="暂无订单记录" />}
      {orders.map((order) => (
        <Touchable
          key={order.id}
          pressEffect="shrink"
          onPress={() => navigate('FactoryOrderDetail', { order: toSampleFactoryOrder(order) })}
        >
          <Card style={styles.card}>
            <View style={[styles.line, styles.wraps]}>
              <View>
                <AppText strong>{order.orderNumber}</AppText>
                <AppText kind="small" color="textSoft">
                  {order.createdAt}
                </AppText>
              </View>
              <Tag label={SETTLEMENT_STATUSES[order.status].label} tone={SETTLEMENT_STATUSES[order.status].tone} />
            </View>
            <View style={[styles.line, styles.wraps]}>
              <AppText style={FILL_ROW}>
                {order.productName} x{order.quantity}
              </AppText>
              <AppText kind="small" color="textSoft">
                订单金额 <Amount abbreviated size="xs" value={order.amount} />
              </AppText>
            </View>
            <View style={[styles.line, styles.income]}>
              <AppText color="textSoft">{incomeLabel}</AppText>
              <Amount abbreviated showsSign color="accentText" value={order.commission} />
            </View>
          </Card>
        </Touchable>
      ))}
    </Screen>
  );
}

/**
 * `wraps` is added to the first two rows of an order, where a long number or product name may need
 * the room of a second line; the income row stays on one line. The negative margin in `title`
 * draws the orders closer to their heading.
 */
const styles = StyleSheet.create({
  title: { marginTop: space.s, marginBottom: -space.s },
  card: { gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  wraps: { flexWrap: 'wrap' },
  income: { paddingTop: space.s, borderTopWidth: 1, borderTopColor: colors.line },
});
