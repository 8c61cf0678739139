/*
 * Loads the referrer, the centre's data and the earnings, and shows them as one list whose header
 * contains all the cards. The centre's data is parsed into `talent`, and the theme and the
 * invitation link are derived from it for the parts below. `period` is used twice: for the dates
 * in the request and for filtering the records on the phone. Each way to refresh leads to the same
 * `refresh`, so the parts are updated together. A hidden poster is drawn beside the screen for
 * InviteCard to save.
 */
import { useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import type { PromoterRecord } from '../../../api/account/talent';
import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { HiddenPoster } from '../../../components/figures/HiddenPoster';
import { QrCodePoster } from '../../../components/figures/QrCodePoster';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { PagedListView } from '../../../components/lists/PagedListView';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { colors, radius, space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { buildPromoteInviteQrUrl } from '../../../services/referral/inviteCode';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { parsePromoterCenter } from '../../../services/talents/promoterCenter';
import { filterAndSortRecords, getSourceLabel, parseRecordTime, toSignedAmount } from '../earningsRecord';
import { ReferrerCard } from '../ReferrerCard';
import { TalentHeader } from '../TalentHeader';
import { getTalentTheme } from '../talentTheme';
import { CODE_LOADING_TEXT, InviteCard, SCAN_CODE_HINT } from './InviteCard';
import { RecordsHeader } from './RecordsHeader';
import { Statistics } from './Statistics';

/** An order and its refund have the same id, so the key also contains the amount. */
const getRecordKey = ({ id, time, source, amount }: PromoterRecord) => JSON.stringify([id, time, source, amount]);

/** A talent's invite code, statistics and list of earnings. */
export function TalentCentre() {
  // The poster is 72 narrower than the phone: at a width of 390 it is drawn 318 wide.
  const { phoneWidth } = useScreenSize();
  const navigation = useAppNavigation();
  // Links two siblings: HiddenPoster below sets it, and InviteCard reads it when the user saves
  // the picture. It is null until `talent` exists, because the poster isn't mounted before that.
  const posterRef = useRef<ViewInstance>(null);
  const period = usePeriodFilter(['all']);
  // An empty and a refused answer are given the same value, so both reach ReferrerCard as a talent
  // without a referrer instead of as a failure.
  const referrer = useScreenData(() => apiService.getMyReferrer(), {
    whenEmpty: { hasReferrer: false },
    whenRefused: { hasReferrer: false },
  });
  // The empty object is truthy, so an empty answer is still parsed into a `talent`. The screen
  // then counts as loaded, not as failed.
  const centre = useScreenData(() => apiService.getPromoterCenterData(), { whenEmpty: {} });
  // The server sends all records in one response.
  const records = usePagedList(
    period,
    ({ daysForServer }) => {
      const { first, last } = daysForServer();
      return apiService.getPromoterRecords({ startDate: first, endDate: last });
    },
    { keyOf: getRecordKey, pageSize: Infinity, whenRefused: 'none' },
  );

  const talent = centre.data && parsePromoterCenter(centre.data);
  // Also called with `undefined` before the data has arrived, so it must return a usable theme for
  // that case. The theme can change once `certified` is known.
  const theme = getTalentTheme(talent?.certified);
  const link = buildPromoteInviteQrUrl(talent?.inviteCode);
  // The rows, the count, the sums and the test for the last row all use this list, not
  // `records.items`, so they agree. If 10 records are loaded and 7 lie within the period, the
  // header counts 7 and the row with index 6 closes the card.
  const visibleRecords = filterAndSortRecords(records.items, period.days());
  /** Reloads everything, whichever part has failed. */
  const refresh = () => {
    // None of the four calls is awaited. They run side by side, and a slow one doesn't hold up the
    // others.
    records.refresh();
    void centre.reload();
    void referrer.reload();
    // The consumer account is included because, as the tip in Statistics says, earnings go to the
    // coupon balance.
    void refreshConsumerAccount();
  };
  // Spread after `referrer` and `centre` below, so that it replaces their own `reload`; in the
  // opposite order, a retry would reload a single card. The promise is there to fit the expected
  // type: it resolves without waiting for the requests.
  const sharedReload = { reload: async () => refresh() };

  // In `list`, `items` and `refresh` must follow `...records` to take effect. `extraData` carries
  // the theme because the rows use its currency but their items don't change with it; without it,
  // rows already drawn could keep the old one. RecordsHeader gets `undefined` until the phase is
  // 'ready', so it doesn't show a count of 0 while the records are still loading.
  return (
    <>
      {talent && (
        <HiddenPoster ref={posterRef} width={phoneWidth - 72}>
          <QrCodePoster
            label="邀请码"
            code={talent.inviteCode}
            link={link}
            missingLinkText={CODE_LOADING_TEXT}
            hint={SCAN_CODE_HINT}
          />
        </HiddenPoster>
      )}
      <Screen scroll={false} header={<TalentHeader theme={theme} />}>
        <PagedListView
          keepsScrollPosition
          gap="none"
          list={{ ...records, items: visibleRecords, refresh }}
          keyOf={getRecordKey}
          extraData={theme}
          empty={<EmptyState drawingWidth={160} title="暂无记录" />}
          ListHeaderComponent={
            <View style={styles.head}>
              <ReferrerCard referrer={{ ...referrer, ...sharedReload }} />
              <InviteCard
                talent={talent}
                centre={{ ...centre, ...sharedReload }}
                link={link}
                theme={theme}
                posterRef={posterRef}
              />
              <Statistics talent={talent} isLoading={centre.isLoading} theme={theme} />
              <View style={styles.links}>
                <LinkCard
                  icon="rules"
                  circleColor="butter"
                  label="达人规则"
                  note="达人赚钱规则说明"
                  onPress={() => navigation.navigate('TalentRules')}
                />
                <LinkCard
                  icon="xdaren1"
                  circleColor="peach"
                  label="达人广场"
                  note="发现达人，参与互动"
                  onPress={() => navigation.navigate('MainTabs', { screen: 'Talent' })}
                />
              </View>
              <RecordsHeader
                records={records.phase === 'ready' ? visibleRecords : undefined}
                period={period}
                theme={theme}
              />
            </View>
          }
          renderItem={({ item: record, index }) => {
            // The row shows a shortened time. For a text like 'YYYY-MM-DD HH:mm:ss', `slice(5,
            // 16)` gives 'MM-DD HH:mm', without year and seconds. A time that can't be parsed is
            // shown in full, because cutting it at fixed positions could leave a meaningless
            // piece.
            const { text, isValid } = parseRecordTime(record.time);
            // The sign comes from both the amount and the type, so don't derive it from the amount
            // alone. A '-' also marks the row as reversed.
            const { sign, value } = toSignedAmount(record.amount, record.type);
            // The last visible row gets the rounded lower corners that end the card.
            const last = index === visibleRecords.length - 1;
            return (
              <View style={[styles.record, last && styles.lastRecord]}>
                <TransactionRow
                  title={record.description || getSourceLabel(record.source)}
                  amount={value}
                  sign={sign}
                  currency={theme.currency}
                  unit=""
                  isReversed={sign === '-'}
                  typeLabel={getSourceLabel(record.source)}
                  time={isValid ? text.slice(5, 16) : text}
                  isLast={last}
                  onPress={() => navigation.navigate('PromoteRecordDetail', { record })}
                />
              </View>
            );
          }}
        />
      </Screen>
    </>
  );
}

interface LinkCardProps {
  icon: IconName;
  circleColor: PastelColor;
  label: string;
  note: string;
  onPress: () => void;
}

/**
 * Two of these share a row. The outer Touchable takes half of the width and is stretched to the
 * height of its neighbour, and `flexGrow` on the card fills that height. So both cards stay
 * equally high when just one note wraps.
 */
const LinkCard = ({ icon, circleColor, label, note, onPress }: LinkCardProps) => (
  <Touchable accessibilityLabel={label} pressEffect="shrink" style={styles.linkCard} onPress={onPress}>
    <Card style={styles.wayCard}>
      <IconWithCircle name={icon} size={24} circleColor={circleColor} />
      <View style={styles.words}>
        <AppText strong>{label}</AppText>
        <AppText kind="caption" color="textSoft">
          {note}
        </AppText>
      </View>
    </Card>
  </Touchable>
);

/**
 * The space between the cards comes from `gap` in `head`. The list itself has no gap, as it would
 * split the rows from each other and from RecordsHeader.
 */
const styles = StyleSheet.create({
  head: { gap: space.l },
  links: { flexDirection: 'row', gap: space.m },
  linkCard: { flex: 1 },
  wayCard: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.m,
  },
  words: { flex: 1 },
  // Together with the header above, the rows look like one card.
  record: { backgroundColor: colors.card },
  lastRecord: { borderBottomLeftRadius: radius.l, borderBottomRightRadius: radius.l },
});
