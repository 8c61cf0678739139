import { useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import type { PromoterRecord } from '../../../api/account/talent';
import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { HiddenPoster } from '../../../components/figures/HiddenPoster';
import { SharePoster } from '../../../components/figures/SharePoster';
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
import { getSourceLabel, recordsOf, toSignedAmount, writtenTime } from '../earningsRecord';
import { ReferrerCard } from '../ReferrerCard';
import { TalentHeader } from '../TalentHeader';
import { talentTheme } from '../talentTheme';
import { InviteCard, SCAN_HINT, WAITING_FOR_CODE } from './InviteCard';
import { RecordsHead } from './RecordsHead';
import { Statistics } from './Statistics';

/** One order may bring money and lose it again under the same number. */
const keyOf = ({ id, time, source, amount }: PromoterRecord) => JSON.stringify([id, time, source, amount]);

/** A talent's invitation, figures and earnings. */
export function TalentCentre() {
  const { phoneWidth } = useScreenSize();
  const navigation = useAppNavigation();
  const poster = useRef<ViewInstance>(null);
  const period = usePeriodFilter(['all']);
  const referrer = useScreenData(() => apiService.getMyReferrer(), {
    whenEmpty: { hasReferrer: false },
    whenRefused: { hasReferrer: false },
  });
  const centre = useScreenData(() => apiService.getPromoterCenterData(), { whenEmpty: {} });
  // The platform sends all of them at once.
  const records = usePagedList(
    period,
    ({ daysForServer }) => {
      const { first, last } = daysForServer();
      return apiService.getPromoterRecords({ startDate: first, endDate: last });
    },
    { keyOf, pageSize: Infinity, whenRefused: 'none' },
  );

  const talent = centre.data && parsePromoterCenter(centre.data);
  const theme = talentTheme(talent?.certified);
  const link = buildPromoteInviteQrUrl(talent?.inviteCode);
  const shown = recordsOf(records.items, period.days());
  /** Whatever failed, one touch asks for all of it again. */
  const refresh = () => {
    records.refresh();
    void centre.reload();
    void referrer.reload();
    void refreshConsumerAccount();
  };
  const again = { reload: async () => refresh() };

  return (
    <>
      {talent && (
        <HiddenPoster ref={poster} width={phoneWidth - 72}>
          <SharePoster
            label="邀请码"
            code={talent.inviteCode}
            link={link}
            missingLinkText={WAITING_FOR_CODE}
            hint={SCAN_HINT}
          />
        </HiddenPoster>
      )}
      <Screen scroll={false} header={<TalentHeader theme={theme} />}>
        <PagedListView
          keepsScrollPosition
          gap="none"
          list={{ ...records, items: shown, refresh }}
          keyOf={keyOf}
          extraData={theme}
          empty={<EmptyState drawingWidth={160} title="暂无记录" />}
          ListHeaderComponent={
            <View style={styles.head}>
              <ReferrerCard referrer={{ ...referrer, ...again }} />
              <InviteCard talent={talent} centre={{ ...centre, ...again }} link={link} theme={theme} poster={poster} />
              <Statistics talent={talent} coming={centre.isLoading} theme={theme} />
              <View style={styles.ways}>
                <Way
                  icon="rules"
                  light="butter"
                  label="达人规则"
                  note="达人赚钱规则说明"
                  onPress={() => navigation.navigate('TalentRules')}
                />
                <Way
                  icon="xdaren1"
                  light="peach"
                  label="达人广场"
                  note="发现达人，参与互动"
                  onPress={() => navigation.navigate('MainTabs', { screen: 'Talent' })}
                />
              </View>
              <RecordsHead records={records.phase === 'ready' ? shown : undefined} period={period} theme={theme} />
            </View>
          }
          renderItem={({ item: record, index }) => {
            const { text, readable } = writtenTime(record.time);
            const { sign, value } = toSignedAmount(record.amount, record.type);
            const last = index === shown.length - 1;
            return (
              <View style={[styles.record, last && styles.lastRecord]}>
                <TransactionRow
                  title={record.description || getSourceLabel(record.source)}
                  amount={value}
                  sign={sign}
                  currency={theme.income}
                  unit=""
                  isReversed={sign === '-'}
                  typeLabel={getSourceLabel(record.source)}
                  time={readable ? text.slice(5, 16) : text}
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

interface WayProps {
  icon: IconName;
  light: PastelColor;
  label: string;
  note: string;
  onPress: () => void;
}

const Way = ({ icon, light, label, note, onPress }: WayProps) => (
  <Touchable accessibilityLabel={label} pressEffect="shrink" style={styles.way} onPress={onPress}>
    <Card style={styles.wayCard}>
      <IconWithCircle name={icon} size={24} circleColor={light} />
      <View style={styles.words}>
        <AppText strong>{label}</AppText>
        <AppText kind="caption" color="textSoft">
          {note}
        </AppText>
      </View>
    </Card>
  </Touchable>
);

const styles = StyleSheet.create({
  head: { gap: space.l },
  ways: { flexDirection: 'row', gap: space.m },
  way: { flex: 1 },
  wayCard: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.m,
  },
  words: { flex: 1 },
  // One card with the head above it.
  record: { backgroundColor: colors.card },
  lastRecord: { borderBottomLeftRadius: radius.l, borderBottomRightRadius: radius.l },
});
