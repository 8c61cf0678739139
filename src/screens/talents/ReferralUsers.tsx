/*
 * Shows a paged list of invited users or merchants, below a card with the total and the number of
 * active ones. The route parameter picks the kind, which decides the texts, the request and the
 * name field. One paged list state is shared by the totals, the rows and `useLoadAll`, which keeps
 * requesting pages until the list is complete or loading falls short. The active count has to wait
 * for that, while the rows appear as soon as they arrive.
 */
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

/**
 * The request and the paged list must use the same size, so both read it from here.
 */
const PAGE_SIZE = 20;

/**
 * The keys are the same values that are sent as `type`, so a new kind needs an entry here as well
 * as in the check of the route parameter.
 */
const TEXTS = {
  user: {
    title: '推荐用户',
    fallbackName: '用户',
    empty: { title: '暂无推荐用户', hint: '邀请好友注册，开始您的推广之旅' },
  },
  merchant: {
    title: '推荐商家',
    fallbackName: '商家',
    empty: { title: '暂无推荐商家', hint: '邀请更多商家入驻，开始您的推广之旅' },
  },
};

const keyOf = ({ id }: PromoterReferral) => String(id);
/**
 * Active means that the last day brought in more than 0. A missing or unreadable amount counts as
 * 0, so the row is inactive. Both the tag in the row and the total use this function, which keeps
 * them consistent.
 */
const isActive = ({ last1dayEarning }: PromoterReferral) => (readNumber(last1dayEarning) ?? 0) > 0;

/** Lists the users or merchants whom a talent (达人) has invited, with the earnings from each of them. */
export function ReferralUsers() {
  // Anything other than 'merchant', including a missing parameter, falls back to users, so the
  // lookup in `TEXTS` can't fail.
  const type = useParams('ReferralUsers').type === 'merchant' ? 'merchant' : 'user';
  const { title, fallbackName, empty } = TEXTS[type];
  const referrals = usePagedList(
    { type },
    (wanted, page) => apiService.getPromoterReferrals({ ...wanted, page, pageSize: PAGE_SIZE }),
    { keyOf, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  useLoadAll(referrals);

  // The screen's own scrolling is off because the list scrolls itself. The totals stand outside
  // the list and stay in place.
  return (
    <Screen scroll={false} header={<ScreenHeader title={title} />}>
      {!referrals.isSignedOut && <ReferralTotals referrals={referrals} />}
      <PagedListView
        inCard
        // The rows contain no buttons. Make the list itself focusable, so that the user can scroll it by keyboard.
        tabIndex={0}
        list={referrals}
        keyOf={keyOf}
        contentContainerStyle={styles.list}
        empty={<EmptyState {...empty} />}
        errorContent={
          <ErrorState
            isOffline
            message="网络异常，请检查网络后重试"
            retryLabel="重新加载"
            onRetry={referrals.refresh}
          />
        }
        renderItem={({ item, index }) => {
          // The letter is taken from the real name, before the fallback is applied. Otherwise a
          // nameless user would get the first letter of 用户, as if that were the name.
          const name = readText(type === 'merchant' ? item.storeName : item.name);
          return <ReferralRow referral={item} name={name || fallbackName} letter={initialLetter(name)} index={index} />;
        }}
      />
    </Screen>
  );
}

/** Loads all pages, because the active users can only be counted in the complete list. */
function useLoadAll({
  hasNextPage,
  loadingMore,
  refreshing,
  incomplete,
  loadMore,
}: PagedListState<PromoterReferral>): void {
  // An effect event sees the latest `loadMore` without being a dependency, so a new function on
  // each render doesn't run the effect again.
  const loadNextPages = useEffectEvent(() => loadMore(MAX_PARALLEL_PAGES));
  useEffect(() => {
    // This works as a loop: when a load ends, `loadingMore` turns false, the effect runs again and
    // requests the next pages. With 130 referrals there are 7 pages of 20 to get through. Without
    // the check of `incomplete`, a list that can't be completed would be requested over and over.
    if (hasNextPage && !loadingMore && !refreshing && !incomplete) loadNextPages();
  }, [hasNextPage, loadingMore, refreshing, incomplete]);
}

/**
 * The total can be shown early, since it prefers the number that the server sends along and falls
 * back to the rows loaded so far. The active count has no such source and needs the whole list.
 * With 45 referrals, the first page of 20 is enough for a total of 45, but the active count
 * appears after the third page.
 */
function ReferralTotals({
  referrals: { phase, items, extraFields, hasNextPage, incomplete },
}: {
  referrals: PagedListState<PromoterReferral>;
}) {
  const { isNarrow } = useScreenSize();
  const isLoaded = phase === 'ready';
  // If loading stopped early, this is false although pages are missing. The active count then ends
  // its loading state and gets null rather than a number that is too low.
  const isStillCounting = isLoaded && hasNextPage && !incomplete;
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
          value={isLoaded ? (readNumber(extraFields?.total) ?? items.length) : null}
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
          isLoading={phase === 'loading' || isStillCounting}
          unit="人"
          decimals={0}
          value={isLoaded && !hasNextPage ? items.filter(isActive).length : null}
        />
      </View>
    </Card>
  );
}

/**
 * `index` is the position in the list. It selects the badge colour and tells the first row, which
 * has no line above it.
 */
interface ReferralRowProps {
  referral: PromoterReferral;
  name: string;
  letter: string;
  index: number;
}

/**
 * The colours repeat once they run out: if there were 5, the row with index 7 would get the one at
 * 7 % 5 = 2.
 */
const BADGE_COLORS = Object.values(pastelColors);

/**
 * The dividing line is drawn on the text and earning columns but not on the badge, so it starts to
 * the right of the badge. The two columns stretch to the same height, which makes their top
 * borders meet as one line.
 */
const ReferralRow = ({ referral, name, letter, index }: ReferralRowProps) => (
  <View style={styles.row}>
    <View style={[styles.badge, { backgroundColor: BADGE_COLORS[index % BADGE_COLORS.length] }]}>
      <AppText kind="title">{letter}</AppText>
    </View>
    <View style={[styles.words, index > 0 && styles.line]}>
      <View style={styles.name}>
        <AppText kind="title" numberOfLines={1} style={styles.shrinks}>
          {name}
        </AppText>
        {isActive(referral) && <Tag tone="success" label="活跃" />}
      </View>
      <AppText kind="small" color="textSoft">
        {readText(referral.phone)}
      </AppText>
      <AppText kind="small" color="textFaint">
        注册时间：{formatDay(referral.createdAt)}
      </AppText>
    </View>
    <View style={[styles.earning, index > 0 && styles.line]}>
      <AppText kind="small" color="textFaint">
        贡献收益
      </AppText>
      <Amount value={referral.totalEarning} />
    </View>
  </View>
);

/**
 * Gives a dash for a time that can't be parsed, so the label 注册时间 is not left without a value.
 */
function formatDay(time: unknown): string {
  const date = parseToDate(time);
  return date ? toDay(date) : '—';
}

/**
 * Used for width and height alike, so that the full radius gives a circle.
 */
const BADGE_SIZE = 44;

/**
 * `shrinks` lets a long name be cut off instead of pushing the 活跃 tag out of the row, because
 * React Native doesn't shrink items by default. `minHeight` of `words` keeps rows equally tall
 * when a line of text is empty.
 */
const styles = StyleSheet.create({
  totals: { flexDirection: 'row', marginHorizontal: space.l, marginTop: space.s, marginBottom: space.m },
  list: { paddingTop: 0 },
  // Aligns the two numbers at the bottom, although they differ in size.
  total: { flex: 1, justifyContent: 'space-between' },
  rule: { width: 1, marginVertical: space.xs, marginHorizontal: space.l, backgroundColor: colors.line },
  row: { flexDirection: 'row', paddingHorizontal: space.l },
  badge: {
    width: BADGE_SIZE,
    height: BADGE_SIZE,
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
