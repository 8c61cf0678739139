/*
 * Turns the record from the route parameters into a receipt with a signed amount and labelled
 * details. Sign and direction are both worked out from that one record, with the same helpers that
 * serve the coupon list.
 */
import { readText } from '../../../api/core/fields';
import { BalanceChangeReceipt } from '../../../components/lists/BalanceChangeReceipt';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useParams } from '../../../services/navigation/useParams';
import { getSignedAmount, isIncome } from '../../../services/wallet/couponRecords';

/** Shows one coupon record. The list passes the whole record, so nothing has to be loaded. */
export function CouponRecordDetail() {
  const { record } = useParams('CouponRecordDetail');
  const header = <ScreenHeader title="记录详情" fallbackRoute="Coupon" />;
  // Without a record there is nothing to fall back on. The header is still drawn, so the user can
  // leave the screen.
  if (!record) {
    return (
      <Screen header={header}>
        <EmptyState title="暂无记录" />
      </Screen>
    );
  }

  // City and region are read as text and blanks are dropped before joining, so a missing region
  // leaves no stray space after the city.
  return (
    <Screen header={header}>
      <BalanceChangeReceipt
        amount={getSignedAmount(record)}
        isIncome={isIncome(record)}
        incomeLabel="收入"
        details={[
          ['订单号', record.orderNo],
          ['消费商家', record.shopName],
          ['用户昵称', record.consumerNickname],
          ['商家地区', [record.cityName, record.regionName].map(readText).filter(Boolean).join(' ')],
          ['商家地址', record.shopAddress],
          ['记录说明', record.description],
          ['业务时间', record.time],
          ['业务编号', record.id],
        ]}
      />
    </Screen>
  );
}
