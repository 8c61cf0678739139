/*
 * Lists the signed-in user's merchant applications as cards with their state, dates, referrer and,
 * when rejected, the reason. The list and the check on whether the user may apply are loaded
 * separately; the list decides what the screen shows, and the check only decides whether the empty
 * state gets a button for applying. Opening a card hands its row id to the parent, which does the
 * navigation.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantApplicationRow } from '../../../../api/account/merchantApplication';
import { apiService } from '../../../../api/ApiService';
import { readRows, readText, type Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Card } from '../../../../components/base/Card';
import { Tag } from '../../../../components/controls/Badge';
import { Button } from '../../../../components/controls/Button';
import { Loaded } from '../../../../components/page/Loaded';
import { Empty } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { space } from '../../../../components/tokens';
import { useScreenData } from '../../../../hooks/useScreenData';
import { formatDisplayDateTime } from '../../../../services/formats/displayDate';
import { reviewStateOf } from '../../common/reviewState';
import { FIRST_APPLICATIONS } from '../../common/sendApplication';
import { useApplyCheck } from '../MenuView';

interface Props {
  onApply: () => void;
  onOpen: (id: Id) => void;
  onBack: () => void;
}

/** How the applications of whoever is signed in stand. */
export function ReviewView({ onApply, onOpen, onBack }: Props) {
  // Not waited for: the list can appear before this answer is in.
  const check = useApplyCheck();
  const applications = useScreenData(async () => {
    // Swaps data for its rows and passes the rest of the answer through. Missing data stays
    // undefined rather than becoming an empty list, which would tell the user that nothing was
    // ever submitted.
    const { data, ...answer } = await apiService.getMerchantApplyList(FIRST_APPLICATIONS);
    return { ...answer, data: data ? readRows(data.list) : undefined };
  });
  // Compared with false rather than negated: while data is undefined, as before the check has
  // answered, a negation would already offer the button.
  const mayApply = check.data?.hasPendingOrApproved === false;

  return (
    <Screen header={<ScreenHeader title="审核进度" onBack={onBack} />}>
      <Loaded of={applications}>
        {(rows) =>
          rows.length > 0 ? (
            rows.map((row) => <ApplicationCard key={row.id} row={row} onOpen={() => onOpen(row.id)} />)
          ) : (
            <Empty
              title="暂无审核记录"
              hint="您还没有提交过申请，请先申请成为商家"
              action={mayApply ? { label: '去申请', onPress: onApply } : undefined}
            />
          )
        }
      </Loaded>
    </Screen>
  );
}

function ApplicationCard({ row, onOpen }: { row: MerchantApplicationRow; onOpen: () => void }) {
  // The tag's wording and colour come from the shared mapping, while the extra lines below test
  // the raw status, so a new status has to be considered in both places.
  const { label, tone } = reviewStateOf(row.status);
  // Read as text up front, so that a rejected row with a blank reason shows no reason line instead
  // of a label with nothing after it.
  const reason = readText(row.rejectReason);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <AppText kind="title" style={styles.fill}>
          {readText(row.shopName) || '店铺申请'}
        </AppText>
        <Tag label={label} tone={tone} />
      </View>
      <Line text={`申请编号：${readText(row.applicationNumber)}`} />
      <Line text={`申请时间：${formatDisplayDateTime(row.applyDate)}`} />
      <Line text={`推荐人：${readText(row.recommenderNickname) || (row.recommenderUuid ? '已关联' : '未填写')}`} />
      {row.reviewDate && <Line text={`审核时间：${formatDisplayDateTime(row.reviewDate)}`} />}
      {row.status === 'rejected' && reason !== '' && <AppText color="danger">拒绝原因：{reason}</AppText>}
      {row.status === 'approved' && (
        <AppText color="success">恭喜您！该申请已通过审核。线上合同签署功能即将开放，请留意平台通知。</AppText>
      )}
      <Button kind="outline" size="medium" label="查看详情" style={styles.open} onPress={onOpen} />
    </Card>
  );
}

const Line = ({ text }: { text: string }) => (
  <AppText kind="small" color="textSoft">
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  card: { gap: space.xs },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s, marginBottom: space.xs },
  fill: { flex: 1 },
  open: { marginTop: space.m },
});
