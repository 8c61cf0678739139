import { StyleSheet, View } from 'react-native';

import type { TalentStats } from '../../../api/base/talentSquare';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Gradient } from '../../../components/base/Gradient';
import { Ornament } from '../../../components/base/Ornament';
import { colors, gradients, radius, space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';

/** A figure of 48 needs the room of a usual phone. */
const NARROW = 360;

/** How many talents there are, and what they have earned, as the platform writes it. */
export function TalentFigures({ stats: { data } }: { stats: ScreenData<TalentStats> }) {
  const { width } = useScreenSize();
  const commission = readText(data?.total_commission);
  return (
    <View style={styles.row}>
      <View style={[styles.card, styles.people]}>
        <Figure size="m">{readText(data?.talent_count) || '—'}</Figure>
        <AppText kind="small" color="textSoft">
          达人总数
        </AppText>
      </View>
      <Gradient colors={[...gradients.talents]} style={[styles.card, styles.earned]}>
        <Ornament size={150} beyond={{ right: 20, top: 30 }} strength={0.16} />
        <Figure size={width < NARROW ? 'm' : 'l'} color="onGold">
          {commission ? (
            <>
              <AppText kind="heading" color="onGold">
                ¥
              </AppText>
              {commission}
              <AppText kind="heading" color="onGold" style={styles.unit}>
                万
              </AppText>
            </>
          ) : (
            '—'
          )}
        </Figure>
        <AppText kind="small" color="onGold">
          累计发放佣金
        </AppText>
      </Gradient>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  card: { justifyContent: 'flex-end', gap: space.xs, overflow: 'hidden', padding: space.l, borderRadius: radius.l },
  people: { flex: 1, backgroundColor: colors.ticket },
  earned: { flex: 1.72, paddingTop: space.xxl },
  unit: { fontWeight: '400' },
});
