/*
 * Draws the card for one upgrade track of a race: the name and threshold, the number of places,
 * the prize, the user's own standing and the published winners. The track supplies nearly
 * everything, while the race adds its level table for the threshold and the flag that releases the
 * list of winners. Server values pass through the read helpers first, so that a missing text or
 * rank leads to a fallback or a hidden part. Nothing is loaded or stored here.
 */
import { StyleSheet, View } from 'react-native';

import type { LevelUpgradeActivityDetail, LevelUpgradeTrack } from '../../../api/account/rewards';
import { readFlag, readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { formatCount } from '../formatCount';
import { formatActivityDateTime, getLevelUpgradeName, getRequiredExp } from './race';

interface Props {
  track: LevelUpgradeTrack;
  /**
   * Needed besides the track because the threshold may come from the race's own level table, and
   * `winners_published` is set for the whole race.
   */
  race: LevelUpgradeActivityDetail;
}

/** Shows one level upgrade of a race: the growth points that it needs, the prize, and the winners. */
export function LevelUpgradeCard({ track, race }: Props) {
  // Undefined means that no threshold is known, and the card then leaves it out. A threshold of 0
  // is still shown, because the check below is against undefined.
  const threshold = getRequiredExp(track, race);
  const prize = readText(track.prize_title);
  const note = readText(track.prize_note);
  // Requires a rank as well as the flag. Otherwise `in_top` without a rank would colour the line
  // as a success while `formatRank` says that the upgrade hasn't been reached.
  const isWinning = readNumber(track.my_rank) !== null && readFlag(track.in_top);
  return (
    <Card unpadded style={styles.card}>
      <View style={styles.part}>
        <View style={styles.head}>
          <AppText kind="title" numberOfLines={3} style={styles.fill}>
            {getLevelUpgradeName(track)}
            {threshold !== undefined && (
              <AppText kind="small" color="textSoft">
                {' '}
                · 需 {formatCount(threshold)} 成长值
              </AppText>
            )}
          </AppText>
          <AppText kind="small" strong color="accentText">
            前 <NumberText color="accentText">{track.quota}</NumberText> 名
          </AppText>
        </View>
        {(prize || note) !== '' && (
          <View style={styles.prize}>
            <Icon name="xchoujiang1" size={28} />
            <View style={styles.fill}>
              {prize !== '' && <AppText strong>{prize}</AppText>}
              {note !== '' && (
                <AppText kind="small" color="textSoft">
                  {note}
                </AppText>
              )}
            </View>
          </View>
        )}
        <AppText kind="small" strong={isWinning} color={isWinning ? 'success' : 'textSoft'}>
          {formatRank(track)}
        </AppText>
      </View>
      <Winners track={track} published={readFlag(race.config?.winners_published)} />
    </Card>
  );
}

/**
 * Has three results: no rank, a rank within the quota, and a rank outside it. For example, rank 5
 * with `in_top` unset and a quota of 3 gives "您在该档排名第 5 名（未进入前 3 名）".
 */
function formatRank({ my_rank, in_top, quota }: LevelUpgradeTrack): string {
  const rank = readNumber(my_rank);
  if (rank === null) return '您尚未在活动期内达成该档升级';
  // The server's flag decides this. The rank isn't compared with the quota here.
  const standing = readFlag(in_top) ? '入围名额内，最终以公示及线下核销为准' : `未进入前 ${quota} 名`;
  return `您在该档排名第 ${rank} 名（${standing}）`;
}

function Winners({ track, published }: { track: LevelUpgradeTrack; published: boolean }) {
  // Winners are dropped until the race publishes them, even if the server has already sent some.
  // An empty list therefore has two meanings, and the text below tells them apart by `published`.
  const winners = published ? readRows(track.winners) : [];
  return (
    <View style={styles.winners}>
      {winners.length === 0 && (
        <AppText kind="small" color="textFaint" style={styles.none}>
          {published ? '暂无公示名单' : '名单将在运营公示后展示'}
        </AppText>
      )}
      {winners.map(({ rank, display_name, upgraded_at }, index) => (
        <View key={rank} style={[styles.winner, index > 0 && styles.line]}>
          <View style={[styles.rank, { backgroundColor: colors[MEDALS[rank - 1] ?? 'background'] }]}>
            <NumberText size="xs" color="onGold">
              {rank}
            </NumberText>
          </View>
          <AppText numberOfLines={1} style={styles.fill}>
            {readText(display_name)}
          </AppText>
          <AppText kind="small" color="textFaint" style={styles.time}>
            {formatActivityDateTime(upgraded_at)}
          </AppText>
        </View>
      ))}
    </View>
  );
}

/**
 * Indexed by rank - 1: rank 1 takes `gold` and rank 3 takes `bronze`. Rank 4 finds nothing at
 * index 3 and falls back to `background`. The names must be keys of `colors`.
 */
const MEDALS = ['gold', 'silver', 'bronze'] as const;

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  part: { gap: space.m, padding: space.l },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  fill: { flex: 1 },
  prize: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.ticket,
  },
  winners: { paddingHorizontal: space.l, borderTopWidth: 1, borderTopColor: colors.line },
  none: { paddingVertical: space.m },
  winner: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.m },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  rank: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  time: { fontVariant: ['tabular-nums'] },
});
