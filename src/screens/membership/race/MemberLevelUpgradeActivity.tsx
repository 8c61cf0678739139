/*
 * Loads one race by the id in the route parameters and lays out its details as a column of cards.
 * `MemberLevelUpgradeActivity` handles the id, the loading and the failure, and renders `Race`
 * only with a loaded detail. `Race` then passes each piece of that detail down to the cards, which
 * keep no state of their own. Cards whose data is absent are left out, except for the rules, which
 * have a fallback text.
 */
import { StyleSheet, View } from 'react-native';

import type { LevelUpgradeActivityDetail } from '../../../api/account/rewards';
import { apiService } from '../../../api/ApiService';
import { readNumber, readRows, readText, readTexts } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { BulletList } from '../../../components/lists/BulletList';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { DetailSkeleton } from '../../../components/page/Skeleton';
import { colors, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { formatCount } from '../formatCount';
import { LevelUpgradeCard } from './LevelUpgradeCard';
import { RaceHeader } from './RaceHeader';

/** Shows a race to the next member level: the rules, the user's progress, and the winners. */
export function MemberLevelUpgradeActivity() {
  // A missing id becomes an empty string, which selects the message 活动参数无效 below instead of the
  // loadable content.
  const uuid = readText(useParams('MemberLevelUpgradeActivity').activityUuid);
  // The id is the key of the loaded data. An empty one is passed as undefined, so that it isn't
  // taken for the id of a race.
  const race = useScreenData(uuid || undefined, apiService.getMemberLevelUpgradeActivityDetail, {
    whenEmpty: 'failed',
  });
  // The plain header is shown only while there is no data. `RaceHeader` brings its own coloured
  // header, so keeping both would show the title twice.
  return (
    <Screen unpadded title="活动详情">
      {!race.data && <ScreenHeader title="活动详情" />}
      {uuid ? (
        <LoadableContent screenData={race} skeleton={<DetailSkeleton withMargins />}>
          {(detail) => <Race race={detail} />}
        </LoadableContent>
      ) : (
        <EmptyState title="活动参数无效" />
      )}
    </Screen>
  );
}

/**
 * The order of the cards is fixed here: progress, rules, public numbers, tracks, announcements,
 * questions. Tracks are keyed by their pair of levels, so a race must not contain the same pair
 * twice.
 */
function Race({ race }: { race: LevelUpgradeActivityDetail }) {
  const { config, me, public_stats: stats } = race;
  const rules = readTexts(config?.rule_bullets);
  const disclaimer = readText(config?.disclaimer);
  const faq = readText(config?.faq);
  // Announcements are keyed by position, and one without a title is numbered from 1: the first
  // becomes "公告 1". A body that reads as empty is left out.
  const announcements = readRows(config?.announcements);
  return (
    <>
      <RaceHeader race={race} />
      <View style={styles.cards}>
        {me && <Progress me={me} />}
        <Part title="活动规则">
          {rules.length === 0 && <AppText>请见活动说明与各档奖励。</AppText>}
          <BulletList lines={rules} />
          {disclaimer !== '' && (
            <>
              <AppText kind="small" strong style={styles.second}>
                免责声明
              </AppText>
              <AppText kind="small" color="textSoft">
                {disclaimer}
              </AppText>
            </>
          )}
        </Part>
        {stats && <PublicStats stats={stats} />}
        {readRows(race.tracks).map((track) => (
          <LevelUpgradeCard key={`${track.from_level} ${track.to_level}`} track={track} race={race} />
        ))}
        {announcements.length > 0 && (
          <Part title="活动公告">
            {announcements.map(({ title, body }, index) => (
              // oxlint-disable-next-line react/no-array-index-key -- announcements have no id
              <View key={index}>
                <AppText strong>{readText(title) || `公告 ${index + 1}`}</AppText>
                {readText(body) !== '' && <AppText color="textSoft">{body}</AppText>}
              </View>
            ))}
          </Part>
        )}
        {faq !== '' && (
          <Part title="常见问题">
            <AppText color="textSoft">{faq}</AppText>
          </Part>
        )}
      </View>
    </>
  );
}

/**
 * The common frame of the text cards on this screen. The title is marked as a header, so that
 * screen readers can jump from card to card.
 */
function Part({
  title,
  isHighlighted,
  children,
}: {
  title: string;
  /**
   * Gives the card the soft accent background. `PublicStats` uses it to stand out from the other
   * cards.
   */
  isHighlighted?: boolean;
  children: React.ReactNode;
}) {
  return (
    <Card style={[styles.part, isHighlighted && styles.isHighlighted]}>
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
      {children}
    </Card>
  );
}

function Progress({ me }: { me: NonNullable<LevelUpgradeActivityDetail['me']> }) {
  // Null if the server sends no usable number, which differs from 0: null counts as having no next
  // level.
  const next = readNumber(me.next_level_exp);
  // Kept as null when unknown, so that the number is shown as "—". The bar treats the same null as
  // 0.
  const exp = readNumber(me.vip_exp);
  const nextName = readText(me.next_level_name);
  // Both the name and the threshold are needed to describe a next level. With 3000 points and a
  // threshold of 4000, the bar stands at 3000 / 4000 * 100 = 75 percent. If either is missing, the
  // bar is full and the text says 已是最高等级.
  const hasNext = nextName !== '' && next !== null;
  return (
    <Part title="我的进度">
      <View style={styles.fact}>
        <AppText color="textSoft">当前等级</AppText>
        <AppText strong>{readText(me.current_level_name) || '—'}</AppText>
      </View>
      <View>
        <AppText color="textSoft">成长值</AppText>
        <NumberText size="l">{exp ?? '—'}</NumberText>
      </View>
      <ProgressBar thin label="成长值" percent={hasNext ? ((exp ?? 0) / next) * 100 : 100} />
      <View style={styles.fact}>
        <AppText color="textSoft">下一档</AppText>
        <AppText strong>{hasNext ? `${nextName}（需 ${formatCount(next)} 成长值）` : '已是最高等级'}</AppText>
      </View>
    </Part>
  );
}

/**
 * The rows can add up to more than the number at the top. That number counts a user once, while a
 * user who reached two levels counts in both rows. An unreadable count is shown as "—" and not as
 * 0. The labels serve as keys, so they must differ.
 */
const PublicStats = ({ stats }: { stats: NonNullable<LevelUpgradeActivityDetail['public_stats']> }) => (
  <Part isHighlighted title="数据公示">
    <AppText>
      活动期内至少完成一档升级的用户：
      <NumberText size="m" color="accentText">
        {readNumber(stats.distinct_users_with_record) ?? '—'}
      </NumberText>{' '}
      人
    </AppText>
    <AppText kind="small" color="textSoft">
      以下为各目标等级达标人数（每人每档最多计 1 次），实时更新。
    </AppText>
    {readRows(stats.by_to_level).map(({ label, achieved_count }, index) => (
      <View key={label} style={[styles.fact, styles.count, index > 0 && styles.line]}>
        <AppText>{label}</AppText>
        <AppText style={styles.people}>
          <NumberText>{readNumber(achieved_count) ?? '—'}</NumberText> 人
        </AppText>
      </View>
    ))}
  </Part>
);

/**
 * `count` must follow `fact` in the style array: the later `minHeight` of 44 then replaces the 32.
 */
const styles = StyleSheet.create({
  cards: { gap: space.m, paddingHorizontal: space.l },
  part: { gap: space.s },
  isHighlighted: { backgroundColor: colors.accentSoft },
  second: { marginTop: space.s },
  fact: {
    minHeight: 32,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  count: { minHeight: 44 },
  people: { lineHeight: 24 },
  line: { borderTopWidth: 1, borderTopColor: colors.accentLine },
});
