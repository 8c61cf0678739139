import { StyleSheet, View } from 'react-native';

import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Money } from '../../../components/figures/Money';
import { DashedLine } from '../../../components/lists/DashedLine';
import { Receipt, ReceiptLine } from '../../../components/lists/Receipt';
import { Empty } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import { isIncome, signedAmount } from '../../../services/wallet/couponRecords';

/** One entry of the coupon ledger, which the ledger hands over whole. */
export function CouponRecordDetail() {
  const { record } = useParams('CouponRecordDetail');
  const header = <ScreenHeader title="记录详情" fallbackRoute="Coupon" />;
  if (!record) {
    return (
      <Screen header={header}>
        <Empty title="暂无记录" />
      </Screen>
    );
  }

  const tone = isIncome(record) ? 'success' : 'danger';
  return (
    <Screen header={header}>
      <Receipt>
        <View style={styles.amount}>
          <AppText kind="small" color="textSoft">
            变动金额
          </AppText>
          <Money signed size="l" color={tone} value={signedAmount(record)} />
          <Tag tone={tone} label={isIncome(record) ? '收入' : '支出'} />
        </View>
        <DashedLine />
        <ReceiptLine label="订单号" value={record.orderNo} />
        <ReceiptLine label="消费商家" value={record.shopName} />
        <ReceiptLine label="用户昵称" value={record.consumerNickname} />
        <ReceiptLine
          label="商家地区"
          value={[record.cityName, record.regionName].map(readText).filter(Boolean).join(' ')}
        />
        <ReceiptLine label="商家地址" value={record.shopAddress} />
        <ReceiptLine label="记录说明" value={record.description} />
        <ReceiptLine label="业务时间" value={record.time} />
        <ReceiptLine label="业务编号" value={record.id} />
      </Receipt>
    </Screen>
  );
}

const styles = StyleSheet.create({
  amount: { alignItems: 'center', gap: space.xs, paddingVertical: space.s },
});
