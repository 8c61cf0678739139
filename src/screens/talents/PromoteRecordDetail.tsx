import { StyleSheet, View } from 'react-native';

import type { PromoterRecord } from '../../api/account/talent';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tag } from '../../components/controls/Badge';
import { Money } from '../../components/figures/Money';
import { DashedLine } from '../../components/lists/DashedLine';
import { Receipt, ReceiptLine } from '../../components/lists/Receipt';
import { Empty } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useParams } from '../../services/navigation/useParams';
import { getSourceLabel, toSignedAmount, writtenTime } from './earningsRecord';

/** One entry of a talent's earnings, as a receipt. */
export function PromoteRecordDetail() {
  const { record } = useParams('PromoteRecordDetail');
  return (
    <Screen header={<ScreenHeader title="入账详情" fallbackRoute="Promote" />}>
      {typeof record === 'object' && record ? <Details record={record} /> : <Empty title="记录不存在" />}
    </Screen>
  );
}

function Details({ record }: { record: PromoterRecord }) {
  const { sign, value } = toSignedAmount(record.amount, record.type);
  const tone = sign === '+' ? 'success' : 'danger';
  const { text, readable } = writtenTime(record.time);
  return (
    <Receipt>
      <View style={styles.sum}>
        <AppText kind="small" color="textSoft">
          变动金额
        </AppText>
        <Money size="l" sign={sign} color={tone} value={value} />
        <View>
          <Tag tone={tone} label={sign === '+' ? '入账' : '支出'} />
        </View>
      </View>
      <DashedLine />
      <ReceiptLine label="来源类型" value={getSourceLabel(record.source)} />
      <ReceiptLine label="订单号" value={record.order_no} />
      <ReceiptLine label="消费商家" value={record.shop_name} />
      <ReceiptLine label="用户昵称" value={record.consumer_nickname} />
      <ReceiptLine
        label="商家地区"
        value={[record.city_name, record.region_name].map(readText).filter(Boolean).join(' ')}
      />
      <ReceiptLine label="商家地址" value={record.shop_address} />
      <ReceiptLine label="记录说明" value={record.description} />
      <ReceiptLine label="业务时间" value={readable ? text.slice(0, 16) : text} />
      <ReceiptLine label="业务编号" value={record.id === 0 ? '' : readText(record.id).replace(/^o/, '')} />
    </Receipt>
  );
}

const styles = StyleSheet.create({
  sum: { alignItems: 'center', gap: space.xs, paddingVertical: space.s },
});
