/*
 * Turns an earnings record from the route parameters into a receipt, or shows an empty state if
 * there is no usable record. `Details` works out sign, amount and time first, then lists the
 * fields as pairs of label and value.
 */
import type { PromoterRecord } from '../../api/account/talent';
import { readText } from '../../api/core/fields';
import { BalanceChangeReceipt } from '../../components/lists/BalanceChangeReceipt';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { useParams } from '../../services/navigation/useParams';
import { getSourceLabel, parseRecordTime, toSignedAmount } from './earningsRecord';

/** Shows one record of a talent's earnings. The list passes the whole record, so nothing has to be loaded. */
export function PromoteRecordDetail() {
  const { record } = useParams('PromoteRecordDetail');
  // The parameter may be missing or not an object. The second check is needed because `typeof
  // null` is 'object' as well.
  return (
    <Screen header={<ScreenHeader title="入账详情" fallbackRoute="Promote" />}>
      {typeof record === 'object' && record ? <Details record={record} /> : <EmptyState title="记录不存在" />}
    </Screen>
  );
}

function Details({ record }: { record: PromoterRecord }) {
  const { sign, value } = toSignedAmount(record.amount, record.type);
  const { text, isValid } = parseRecordTime(record.time);
  // Blank parts of the region are dropped before joining, so no stray space remains. A valid time
  // is cut to 16 characters, the length of YYYY-MM-DD HH:mm; any other text is shown whole. An id
  // of 0 becomes blank, and a leading "o" is removed, so "o12" is shown as "12".
  return (
    <BalanceChangeReceipt
      amount={value}
      sign={sign}
      isIncome={sign === '+'}
      incomeLabel="入账"
      details={[
        ['来源类型', getSourceLabel(record.source)],
        ['订单号', record.order_no],
        ['消费商家', record.shop_name],
        ['用户昵称', record.consumer_nickname],
        ['商家地区', [record.city_name, record.region_name].map(readText).filter(Boolean).join(' ')],
        ['商家地址', record.shop_address],
        ['记录说明', record.description],
        ['业务时间', isValid ? text.slice(0, 16) : text],
        ['业务编号', record.id === 0 ? '' : readText(record.id).replace(/^o/, '')],
      ]}
    />
  );
}
