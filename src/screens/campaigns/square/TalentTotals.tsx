import { StyleSheet, Text, View } from 'react-native';

import type { TalentStats } from '../../../api/base/talentSquare';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { NumberSkeleton } from '../../../components/page/Skeleton';
import { colors, gradients, numberTypography, radius, space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { KEEP_LINE_HEIGHT, TEXT_FONT } from '../../../platform/view/fonts';

/** Shows how many 达人 (users who recommend shops) there are, and how much commission they have earned in total. */
export function TalentTotals({ stats: { data, isLoading } }: { stats: ScreenData<TalentStats> }) {
  const { isNarrow } = useScreenSize();
  const size = isNarrow ? 'm' : 'l';
  const countSize = isNarrow ? 's' : 'm';
  /**
   * Same font size as the unit of `Amount`. `Amount` itself can't show this sum, because the server sends it as text.
   */
  const unit = { ...KEEP_LINE_HEIGHT, fontSize: 0.6 * numberTypography[size].fontSize };
  /**
   * Returns the value as text. A value that is missing in the response counts as 0. Returns undefined if there is no
   * response yet.
   */
  const formatValue = (figure: unknown) => readText(figure) || (data && '0');
  const commission = formatValue(data?.total_commission);
  return (
    <View style={styles.row}>
      <View style={[styles.card, styles.people]}>
        {isLoading ? (
          <NumberSkeleton size={countSize} color="text" />
        ) : (
          <NumberText size={countSize}>{formatValue(data?.talent_count) ?? '—'}</NumberText>
        )}
        <AppText kind="small" color="textSoft">
          达人总数
        </AppText>
      </View>
      <Gradient colors={[...gradients.talents]} style={[styles.card, styles.earned]}>
        <CornerDecoration size={150} overflow={{ right: 20, top: 30 }} opacity={0.16} />
        {isLoading ? (
          <NumberSkeleton size={size} color="onGold" />
        ) : (
          <NumberText size={size} color="onGold">
            {commission ? (
              <>
                <Text style={unit}>¥</Text>
                {commission}
                <Text style={[unit, styles.word]}>万</Text>
              </>
            ) : (
              '—'
            )}
          </NumberText>
        )}
        <AppText kind="small" color="onGold">
          累计发放佣金
        </AppText>
      </Gradient>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  card: { justifyContent: 'flex-end', gap: space.xs, overflow: 'hidden', padding: space.l, borderRadius: radius.l },
  people: { flexGrow: 1, flexBasis: 96, backgroundColor: colors.ticket },
  earned: { flexGrow: 1.72, flexBasis: 160, paddingTop: space.xxl },
  word: { fontFamily: TEXT_FONT, fontWeight: '600' },
});
