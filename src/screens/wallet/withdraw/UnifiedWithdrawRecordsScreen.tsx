/*
 * Lists the withdrawals of one role, with chips to narrow them by status. The role comes from the
 * route and is checked first; only a known role reaches `Records`, which starts the requests. Role
 * and status together form the query of a paged list, so filtering is left to the server and not
 * done on the loaded rows. Each record is then drawn by `WithdrawalRow`, which copes with missing
 * fields.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WithdrawRole, WithdrawUnifiedRecord } from '../../../api/account/withdrawals';
import { apiService } from '../../../api/ApiService';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Tag } from '../../../components/controls/Badge';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { DotSeparatedList } from '../../../components/lists/DotSeparatedList';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { formatAmountWithSeparators } from '../../../services/formats/money';
import { useParams } from '../../../services/navigation/useParams';
import { describeCard } from '../../../services/wallet/cardNumbers';
import { parseRole, ROLES } from './roles';
import { UnknownRoleScreen } from './UnknownRoleScreen';

/**
 * The keys go to the server as `status`, including 'all', so they must be values that it accepts.
 */
const FILTERS = [
  { key: 'all', label: '全部' },
  { key: 'pending', label: '处理中' },
  { key: 'approved', label: '已完成' },
  { key: 'rejected', label: '已拒绝' },
];

/** Lists all withdrawals of a consumer, a shop or an agent, with their status. */
export function UnifiedWithdrawRecordsScreen() {
  const role = parseRole(useParams('UnifiedWithdrawRecords').role);
  // `Records` is a component of its own, so that its hooks run only with a valid role. They
  // couldn't be called after an early return in the same component.
  return role ? <Records role={role} /> : <UnknownRoleScreen />;
}

/**
 * Used by both the paged list and the view, so that they identify a record in the same way.
 */
const keyOf = ({ applicationUuid }: WithdrawUnifiedRecord) => readText(applicationUuid);

function Records({ role }: { role: WithdrawRole }) {
  const [status, setStatus] = useState('all');
  // The loader takes role and status from `wanted`, not from the variables around it, so each page
  // is requested with the query that `usePagedList` passes in. Pages have 20 records.
  const records = usePagedList(
    { role, status },
    (wanted, page) => apiService.getWithdrawUnifiedRecords({ ...wanted, page, pageSize: 20 }),
    { keyOf, whenRefused: 'none' },
  );
  // Prefers the server's total, because only part of the records may be loaded. With a total of 45
  // and one page loaded, the header says 45; without a total it says 20. `??` keeps a total of 0.
  const total = readNumber(records.extraFields?.total) ?? records.items.length;

  return (
    <Screen scroll={false} header={<ScreenHeader title={ROLES[role].recordsTitle} />}>
      <View style={styles.filters}>
        <ChipRow>
          {FILTERS.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === status} onPress={() => setStatus(key)} />
          ))}
        </ChipRow>
      </View>
      <PagedListView
        inCard
        // The rows contain no buttons. Make the list itself focusable, so that the user can scroll it by keyboard.
        tabIndex={0}
        list={records}
        keyOf={keyOf}
        renderItem={({ item, index }) => <WithdrawalRow record={item} isFirst={index === 0} />}
        ListHeaderComponent={
          // The line keeps its height while the records are loading.
          !records.isSignedOut && records.phase !== 'failed' ? (
            <AppText kind="small" color="textSoft" style={styles.count}>
              {records.phase === 'ready' ? `共 ${total} 条` : '\u00a0'}
            </AppText>
          ) : undefined
        }
        contentContainerStyle={styles.list}
        empty={<EmptyState title="暂无提现记录" />}
      />
    </Screen>
  );
}

/**
 * Contains only the final states. `WithdrawalRow` shows every other status as still being
 * processed.
 */
const STATUS_TAGS: Record<string, { label: string; tone: 'success' | 'danger' }> = {
  approved: { label: '已完成', tone: 'success' },
  rejected: { label: '已拒绝', tone: 'danger' },
};

/**
 * Draws its dividing line at the top and leaves it out for the first row, so lines appear only
 * between rows.
 */
function WithdrawalRow({ record, isFirst }: { record: WithdrawUnifiedRecord; isFirst: boolean }) {
  const { amount, applyTime, rejectReason, status } = record;
  // With a bank name, that name is the title and 提现申请 moves to the line below. Without one, 提现申请
  // becomes the title and is left out below, so that it isn't shown twice.
  const bank = readText(record.bankName);
  // The bank's name is left empty here, because the row shows it separately as the title.
  const number = describeCard('', record.cardLast4);
  // Covers 'pending' as well as any status that the table doesn't know. `as const` keeps the tone
  // a literal type instead of a plain string.
  const { label, tone } = STATUS_TAGS[status] ?? { label: '处理中', tone: 'warning' as const };
  // `null` means that the amount can't be read, and the row then shows a dash. The check is for
  // `null` and not for a falsy value, so an amount of 0 is still shown as money. The minus sign is
  // added by the row.
  const yuan = readNumber(amount);
  return (
    <View style={styles.row}>
      {!isFirst && <View style={styles.line} />}
      <View style={styles.head}>
        <AppText kind={bank ? 'title' : 'body'} numberOfLines={1} style={styles.words}>
          {bank || '提现申请'}
        </AppText>
        <NumberText color="danger">{yuan === null ? '—' : `-¥${formatAmountWithSeparators(yuan)}`}</NumberText>
      </View>
      <View style={styles.facts}>
        <View style={styles.words}>
          <DotSeparatedList items={[bank && '提现申请', number]} />
          <AppText kind="small" color="textSoft" style={styles.digits}>
            {readText(applyTime) || '—'}
          </AppText>
        </View>
        <View>
          <Tag label={label} tone={tone} />
        </View>
      </View>
      {readText(rejectReason) !== '' && (
        <AppText kind="small" color="danger">
          {readText(rejectReason)}
        </AppText>
      )}
    </View>
  );
}

/**
 * `line` is positioned absolutely, so it adds no height to a row. Its left and right offsets
 * repeat the horizontal padding of `row`, which aligns it with the text; change them together.
 */
const styles = StyleSheet.create({
  filters: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { paddingTop: 0 },
  count: { paddingBottom: space.s },
  row: { gap: space.xs, paddingVertical: space.l, paddingHorizontal: space.l },
  line: { position: 'absolute', left: space.l, right: space.l, top: 0, height: 1, backgroundColor: colors.line },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: space.m },
  facts: { flexDirection: 'row', alignItems: 'flex-end', gap: space.m },
  words: { flex: 1 },
  digits: { fontVariant: ['tabular-nums'] },
});
