/*
 * Renders a sideways scrolling row of campaign cards, or nothing at all if there are none. The
 * outer component owns the list, the scrolling and the navigation, while the inner one only turns
 * a single campaign into text. Pressing a card passes its uuid on to the activity screen.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import type { MemberActivity } from '../../../api/account/rewards';
import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Icon } from '../../../components/icons/Icon';
import { DotSeparatedList } from '../../../components/lists/DotSeparatedList';
import { space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Shows the races: campaigns that reward the first members who reach the next level. */
export function RaceCards({ races }: { races: MemberActivity[] }) {
  // Stays above the early return, because React needs the same hooks in the same order on each
  // render.
  const navigation = useAppNavigation();
  // Without this, the heading would stand above an empty row.
  if (races.length === 0) return null;
  return (
    <View style={styles.block}>
      <AppText kind="title" accessibilityRole="header">
        限时活动
      </AppText>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.row}
        contentContainerStyle={styles.races}
      >
        {races.map((race) => (
          <Touchable
            key={race.uuid}
            pressEffect="shrink"
            style={styles.race}
            onPress={() => navigation.navigate('MemberLevelUpgradeActivity', { activityUuid: race.uuid })}
          >
            <Race race={race} />
          </Touchable>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * The subtitle falls back with ||, so an empty text gets the general sentence, too. The public
 * numbers are optional, and their line is left out without them.
 */
function Race({ race: { name, config, public_stats: stats } }: { race: MemberActivity }) {
  // Each row becomes one text, so the label "V2" with a count of 3 reads "V2 3人".
  const reached = readRows(stats?.by_to_level).map((each) => `${each.label} ${each.achieved_count}人`);
  return (
    <Card style={styles.card}>
      <Tag tone="accent" label="等级冲刺" />
      <AppText kind="title" numberOfLines={1}>
        {readText(name)}
      </AppText>
      <AppText kind="small" color="textSoft" numberOfLines={2}>
        {readText(config?.subtitle) || '活动期间升级抢名额，规则与名单见活动页'}
      </AppText>
      {stats && (
        <AppText kind="small" strong>
          数据公示：{stats.distinct_users_with_record} 人已达成升级
        </AppText>
      )}
      <DotSeparatedList items={reached} />
      <View style={styles.more}>
        <AppText kind="small" strong color="accentText">
          查看详情
        </AppText>
        <Icon name="xyoujiantou" size={16} color="accentText" />
      </View>
    </Card>
  );
}

/**
 * The negative margin of the row and the equal padding of its content cancel each other out: the
 * first card lines up with the heading, but cards can scroll up to space.l further out on both
 * sides.
 */
const styles = StyleSheet.create({
  block: { gap: space.s },
  row: { flexGrow: 0, marginHorizontal: -space.l },
  races: { gap: space.m, paddingHorizontal: space.l },
  race: { width: 264 },
  card: { flexGrow: 1, gap: space.xs },
  more: { flexGrow: 1, flexDirection: 'row', alignItems: 'flex-end', marginTop: space.xs },
});
