import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PromoterReferral } from '../../api/account/talent';
import { apiService } from '../../api/ApiService';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { initialLetter } from '../../components/lists/Avatar';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, pastelColors, radius, space } from '../../components/tokens';
import { usePagedList, type PagedListState } from '../../hooks/usePagedList';
import { useScreenSize } from '../../hooks/useScreenSize';
import { toDay } from '../../services/formats/calendar';
import { parseToDate } from '../../services/formats/displayDate';
import { MAX_PARALLEL_PAGES } from '../../services/loadAllPages';
import { useParams } from '../../services/navigation/useParams';

const PAGE_SIZE = 20;

const KINDS = {
  user: {
    title: '推荐用户',
    nameless: '用户',
    empty: { title: '暂无推荐用户', hint: '邀请好友注册，开始您的推广之旅' },
  },
  merchant: {
    title: '推荐商家',
    nameless: '商家',
    empty: { title: '暂无推荐商家', hint: '邀请更多商家入驻，开始您的推广之旅' },
  },
};

const keyOf = ({ id }: PromoterReferral) => String(id);
const isActive = ({ last1dayEarning }: PromoterReferral) => (readNumber(last1dayEarning) ?? 0) > 0;

/** Whom a talent has brought, and what came of it. */
export function ReferralUsers() {
  const type = useParams('ReferralUsers').type === 'merchant' ? 'merchant' : 'user';
  const { title, nameless, empty } = KINDS[type];
  const people = usePagedList(
    { type },
    (wanted, page) => apiService.getPromoterReferrals({ ...wanted, page, pageSize: PAGE_SIZE }),
    { keyOf, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  useLoadAll(people);

  return (
    <Screen scroll={false} header={<ScreenHeader title={title} />}>
      {!people.isSignedOut && <Totals people={people} />}
      <PagedListView
        inCard
        // Nothing in it can be pressed, so that the keyboard scrolls it by itself.
        tabIndex={0}
        list={people}
        keyOf={keyOf}
        contentContainerStyle={styles.list}
        empty={<EmptyState {...empty} />}
        errorContent={
          <ErrorState isOffline message="网络异常，请检查网络后重试" retryLabel="重新加载" onRetry={people.refresh} />
        }
        renderItem={({ item, index }) => {
          const name = readText(type === 'merchant' ? item.storeName : item.name);
          return <Referral person={item} name={name || nameless} letter={initialLetter(name)} place={index} />;
        }}
      />
    </Screen>
  );
}

/** Who was active is only known once everybody is there. */
function useLoadAll({
  hasNextPage,
  loadingMore,
  refreshing,
  incomplete,
  loadMore,
}: PagedListState<PromoterReferral>): void {
  const loadOn = useEffectEvent(() => loadMore(MAX_PARALLEL_PAGES));
  useEffect(() => {
    if (hasNextPage && !loadingMore && !refreshing && !incomplete) loadOn();
  }, [hasNextPage, loadingMore, refreshing, incomplete]);
}

function Totals({
  people: { phase, items, extraFields, hasNextPage, incomplete },
}: {
  people: PagedListState<PromoterReferral>;
}) {
  const { isNarrow } = useScreenSize();
  const isThere = phase === 'ready';
  const isCounting = isThere && hasNextPage && !incomplete;
  return (
    <Card style={styles.totals}>
      <View style={styles.total}>
        <AppText kind="small" color="textSoft">
          总人数
        </AppText>
        <Amount
          size={isNarrow ? 'm' : 'l'}
          maxDigits={4}
          unit="人"
          isLoading={phase === 'loading'}
          decimals={0}
          value={isThere ? (readNumber(extraFields?.total) ?? items.length) : null}
        />
      </View>
      <View style={styles.rule} />
      <View style={styles.total}>
        <AppText kind="small" color="textSoft">
          活跃人数
        </AppText>
        <Amount
          size="m"
          color="success"
          isLoading={phase === 'loading' || isCounting}
          unit="人"
          decimals={0}
          value={isThere && !hasNextPage ? items.filter(isActive).length : null}
        />
      </View>
    </Card>
  );
}

interface ReferralProps {
  person: PromoterReferral;
  name: string;
  letter: string;
  place: number;
}

const GROUNDS = Object.values(pastelColors);

const Referral = ({ person, name, letter, place }: ReferralProps) => (
  <View style={styles.row}>
    <View style={[styles.badge, { backgroundColor: GROUNDS[place % GROUNDS.length] }]}>
      <AppText kind="title">{letter}</AppText>
    </View>
    <View style={[styles.words, place > 0 && styles.line]}>
      <View style={styles.name}>
        <AppText kind="title" numberOfLines={1} style={styles.shrinks}>
          {name}
        </AppText>
        {isActive(person) && <Tag tone="success" label="活跃" />}
      </View>
      <AppText kind="small" color="textSoft">
        {readText(person.phone)}
      </AppText>
      <AppText kind="small" color="textFaint">
        注册时间：{dayOf(person.createdAt)}
      </AppText>
    </View>
    <View style={[styles.earning, place > 0 && styles.line]}>
      <AppText kind="small" color="textFaint">
        贡献收益
      </AppText>
      <Amount value={person.totalEarning} />
    </View>
  </View>
);

function dayOf(time: unknown): string {
  const date = parseToDate(time);
  return date ? toDay(date) : '—';
}

const BADGE = 44;

const styles = StyleSheet.create({
  totals: { flexDirection: 'row', marginHorizontal: space.l, marginTop: space.s, marginBottom: space.m },
  list: { paddingTop: 0 },
  // Both figures stand on one line.
  total: { flex: 1, justifyContent: 'space-between' },
  rule: { width: 1, marginVertical: space.xs, marginHorizontal: space.l, backgroundColor: colors.line },
  row: { flexDirection: 'row', paddingHorizontal: space.l },
  badge: {
    width: BADGE,
    height: BADGE,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
    marginRight: space.m,
    borderRadius: radius.full,
  },
  words: { flex: 1, minHeight: 80, justifyContent: 'center', paddingVertical: space.s },
  earning: { alignItems: 'flex-end', justifyContent: 'center', paddingLeft: space.s },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
});
