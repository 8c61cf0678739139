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
import { SamplePage } from '../SamplePage';
import { calculateCPM } from './estimate';
import { Estimated, Reached } from './Figures';
import { audienceOf, figuresOf, formatNumber, hasFigures, STATUSES } from './orders';

const PAYMENTS: Record<string, string> = {
  wechat: '微信支付',
  alipay: '支付宝',
  balance: '账户余额',
  bank: '银行卡支付',
};

/** One promotion: what was set, what was expected, and what came of it. */
export function PromotionOrderDetail() {
  const { order } = useParams('PromotionOrderDetail');
  return (
    <SamplePage title={order?.id ? '推广订单详情' : '订单详情'}>
      {order?.id ? <Order order={order} /> : <EmptyState title="订单信息不存在" />}
    </SamplePage>
  );
}

function Order({ order }: { order: PromotionOrder }) {
  const { orderNumber, status, budget, startTime, endTime, actualExposure, paymentMethod, paymentTime } = order;
  const { label, tone } = STATUSES[status] ?? { label: '未知', tone: 'neutral' };
  const reached = figuresOf(order).filter(({ actual }) => actual);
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
        <DetailRow label="目标人群" value={audienceOf(order)} />
        {startTime && endTime && <DetailRow label="开始时间" value={startTime} />}
        {startTime && endTime && <DetailRow label="结束时间" value={endTime} />}
      </Section>
      <Estimated detailed of={order}>
        <Cost name="预估" value={calculateCPM(budget, order.estimatedExposure)} />
      </Estimated>
      {hasFigures(order) && (
        <Reached detailed of={order}>
          {Boolean(actualExposure) && <Cost name="实际" value={calculateCPM(budget, actualExposure)} />}
        </Reached>
      )}
      {paymentMethod && (
        <Section title="支付信息">
          <DetailRow label="支付方式" value={PAYMENTS[paymentMethod] ?? paymentMethod} />
          {paymentTime && <DetailRow label="支付时间" value={paymentTime} />}
          <DetailRow label="支付金额" value={formatYuan(budget)} />
        </Section>
      )}
      {hasFigures(order) && Boolean(actualExposure) && (
        <Section title="数据对比">
          {reached.map(({ row, actual = 0, estimated }) => (
            <DetailRow key={row} label={row} value={`实际 ${formatNumber(actual)} / 预估 ${formatNumber(estimated)}`} />
          ))}
        </Section>
      )}
    </>
  );
}

const Cost = ({ name, value }: { name: string; value: string }) => (
  <View style={styles.cost}>
    <AppText kind="small" color="textSoft">
      {name}CPM（每千次曝光成本）
    </AppText>
    <AppText strong>¥{value}</AppText>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.s },
  cost: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.m },
});
