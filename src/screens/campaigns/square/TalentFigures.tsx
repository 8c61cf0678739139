/*
 * Shows the number of talents and their total commission on two cards, side by side where there is
 * room. Both go through `written`, which separates an answer that lacks a figure from no answer at
 * all. While `coming` is set, skeletons of the same sizes take the figures' places, so the cards
 * keep their shape.
 */
import { StyleSheet, Text, View } from 'react-native';

import type { TalentStats } from '../../../api/base/talentSquare';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Gradient } from '../../../components/base/Gradient';
import { Ornament } from '../../../components/base/Ornament';
import { NumberSkeleton } from '../../../components/page/Skeleton';
import { colors, figures, gradients, radius, space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { IN_LINE, WORDS } from '../../../platform/view/fonts';

/** How many talents there are, and what they have earned, as the platform writes it. */
export function TalentFigures({ stats: { data, coming } }: { stats: ScreenData<TalentStats> }) {
  const { isNarrow } = useScreenSize();
  const size = isNarrow ? 'm' : 'l';
  // One step below `size`, so the commission stays the more prominent figure on narrow screens,
  // too.
  const countSize = isNarrow ? 's' : 'm';
  /** As `Money` writes them: this sum comes as a text. */
  const unit = { ...IN_LINE, fontSize: 0.6 * figures[size].fontSize };
  /** What an answer leaves open is 0. */
  const written = (figure: unknown) => readText(figure) || (data && '0');
  // Remains text and isn't converted: "12.5" appears as ¥12.5万. A missing sum in a loaded answer
  // gives "0", which is a truthy string and so appears as ¥0万. Without data the value is
  // undefined, and the dash appears.
  const commission = written(data?.total_commission);
  return (
    <View style={styles.row}>
      <View style={[styles.card, styles.people]}>
        {coming ? (
          <NumberSkeleton size={countSize} color="text" />
        ) : (
          <Figure size={countSize}>{written(data?.talent_count) ?? '—'}</Figure>
        )}
        <AppText kind="small" color="textSoft">
          达人总数
        </AppText>
      </View>
      <Gradient colors={[...gradients.talents]} style={[styles.card, styles.earned]}>
        <Ornament size={150} beyond={{ right: 20, top: 30 }} strength={0.16} />
        {coming ? (
          <NumberSkeleton size={size} color="onGold" />
        ) : (
          <Figure size={size} color="onGold">
            {commission ? (
              <>
                <Text style={unit}>¥</Text>
                {commission}
                <Text style={[unit, styles.word]}>万</Text>
              </>
            ) : (
              '—'
            )}
          </Figure>
        )}
        <AppText kind="small" color="onGold">
          累计发放佣金
        </AppText>
      </Gradient>
    </View>
  );
}

/**
 * The cards wrap once the row can't hold 96 plus 160 and the gap. Otherwise the spare width is
 * split 1 to 1.72: of 272 spare, 100 and 172 are added, which makes the cards 196 and 332 wide.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  card: { justifyContent: 'flex-end', gap: space.xs, overflow: 'hidden', padding: space.l, borderRadius: radius.l },
  people: { flexGrow: 1, flexBasis: 96, backgroundColor: colors.ticket },
  earned: { flexGrow: 1.72, flexBasis: 160, paddingTop: space.xxl },
  word: { fontFamily: WORDS, fontWeight: '600' },
});
