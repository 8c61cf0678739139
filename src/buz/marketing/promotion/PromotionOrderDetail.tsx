/*
 * Shows one promotion order, which comes whole with the route's params, so nothing is loaded here.
 * The page first checks that there is an order with an id and otherwise shows an empty state. The
 * details then go from settings to estimate to actual results, payment and a comparison, and the
 * later sections appear only when the order has the data for them.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import { formatYuan } from '../../../services/formats/money';
import type { PromotionOrder } from '../../../services/navigation/routeRecords';
import { useParams } from '../../../services/navigation/useParams';
import { SampleDataPage } from '../SampleDataPage';
import { formatNumber, getAudienceLabel, getPromotionResults, hasResults, STATUSES } from './orders';
import { calculateCPM } from './promotionMetrics';
import { ActualResults, EstimatedResults } from './PromotionResults';

/**
 * A method that isn't listed is shown under its raw key.
 */
const PAYMENT_METHOD_LABELS: Record<string, string> = {
  wechat: '微信支付',
  alipay: '支付宝',
  balance: '账户余额',
  bank: '银行卡支付',
};

/** Details of one promotion: its settings, its estimate and its results. */
export function PromotionOrderDetail() {
  // The id decides, not the object alone: an order without one gets the empty state and the
  // shorter title.
  const { order } = useParams('PromotionOrderDetail');
  return (
    <SampleDataPage title={order?.id ? '推广订单详情' : '订单详情'}>
      {order?.id ? <OrderDetails order={order} /> : <EmptyState title="订单信息不存在" />}
    </SampleDataPage>
  );
}

/**
 * Start and end are shown only as a pair, so an order with just one of them shows neither. The
 * payment section gives the budget as the amount paid. The actual exposure is turned into a
 * boolean before it guards anything, because a bare 0 would be left over as a child and React
 * would render it as text.
 */
function OrderDetails({ order }: { order: PromotionOrder }) {
  const { orderNumber, status, budget, startTime, endTime, actualExposure, paymentMethod, paymentTime } = order;
  // A status that isn't listed gets a neutral 未知 tag, so the rest of the page still shows.
  const { label, tone } = STATUSES[status] ?? { label: '未知', tone: 'neutral' };
  // Drops each result that is missing or still 0, so the comparison lists only what has come in.
  // The default of 0 further down therefore just satisfies the type. The comparison also waits for
  // some actual exposure: clicks without it are not compared.
  const resultsSoFar = getPromotionResults(order).filter(({ actual }) => actual);
  return (
    <>
      <Card style={styles.card}>
        <Tag label={label} tone={tone} />
        <AppText kind="heading" selectable {...NEVER_TRUNCATE}>
          {orderNumber}
        </AppText>
        <AppText kind="small" color="textSoft">
          创建时间：{order.createdAt}
        </AppText>
      </Card>
      <Section title="推广配置">
        <DetailRow label="投放预算" value={formatYuan(budget)} />
        <DetailRow label="推广时长" value={`${order.duration}天`} />
        <DetailRow label="目标人群" value={getAudienceLabel(order)} />
        {startTime && endTime && <DetailRow label="开始时间" value={startTime} />}
        {startTime && endTime && <DetailRow label="结束时间" value={endTime} />}
      </Section>
      <EstimatedResults detailed order={order}>
        <CostPerThousand name="预估" value={calculateCPM(budget, order.estimatedExposure)} />
      </EstimatedResults>
      {hasResults(order) && (
        <ActualResults detailed order={order}>
          {Boolean(actualExposure) && <CostPerThousand name="实际" value={calculateCPM(budget, actualExposure)} />}
        </ActualResults>
      )}
      {paymentMethod && (
        <Section title="支付信息">
          <DetailRow label="支付方式" value={PAYMENT_METHOD_LABELS[paymentMethod] ?? paymentMethod} />
          {paymentTime && <DetailRow label="支付时间" value={paymentTime} />}
          <DetailRow label="支付金额" value={formatYuan(budget)} />
        </Section>
      )}
      {hasResults(order) && Boolean(actualExposure) && (
        <Section title="数据对比">
          {resultsSoFar.map(({ row, actual = 0, estimated }) => (
            <DetailRow key={row} label={row} value={`实际 ${formatNumber(actual)} / 预估 ${formatNumber(estimated)}`} />
          ))}
        </Section>
      )}
    </>
  );
}

/**
 * Used for both the estimate and the actual result, with the name put before CPM. The value
 * arrives as text and gets its ¥ here, unlike the amounts above, which are formatted by
 * formatYuan.
 */
const CostPerThousand = ({ name, value }: { name: string; value: string }) => (
  <View style={styles.cost}>
    <AppText kind="small" color="textSoft">
      {name}CPM（每千次曝光成本）
    </AppText>
    <AppText strong>¥{value}</AppText>
  </View>
);

/**
 * On a narrow screen the cost wraps under its long label; only the column gap is set, so the
 * wrapped lines stay close together.
 */
const styles = StyleSheet.create({
  card: { gap: space.s },
  cost: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.m },
});
