import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { PromotionOrder } from '../../../services/navigation/routeRecords';
import { getCompletionRate } from './estimate';
import { figuresOf, formatNumber } from './orders';

interface Props {
  of: PromotionOrder;
  /** On the page itself: with the unit, and how much of what was expected has come. */
  detailed?: boolean;
  children?: React.ReactNode;
}

/** Behind the name: one sign would look lost on a line of its own. */
const UNIT = ' (次)';

/** How often the promotion was expected to be seen, clicked and bought from. */
export const Estimated = ({ of, detailed, children }: Props) => (
  <View style={[styles.box, detailed && styles.card]}>
    <AppText strong>预估数据</AppText>
    <View style={styles.figures}>
      {figuresOf(of).map(({ name, estimated }) => (
        <View key={name} style={styles.figure}>
          <Name text={`预估${name}${detailed ? UNIT : ''}`} />
          <Count color="textSoft" value={estimated} />
        </View>
      ))}
    </View>
    {children}
  </View>
);

/** The same as it came. */
export function Reached({ of, detailed, children }: Props) {
  const { isNarrow } = useScreenSize();
  // Three of them side by side.
  const size = isNarrow ? 's' : 'm';
  return (
    <View style={[styles.box, detailed && styles.card, styles.reached]}>
      <AppText strong>实际数据</AppText>
      <View style={styles.figures}>
        {figuresOf(of).map(({ name, estimated, actual }) => (
          <View key={name} style={styles.figure}>
            <Name text={`实际${name}${detailed ? UNIT : ''}`} />
            {actual ? <Count size={size} value={actual} /> : <NumberText size={size}>-</NumberText>}
            {detailed && Boolean(actual) && <Name text={`完成率 ${getCompletionRate(actual, estimated)}%`} />}
          </View>
        ))}
      </View>
      {children}
    </View>
  );
}

/** "5,420", or "10.6万" with its word standing back, so that three fit beside each other. */
const Count = ({ value, ...look }: { value: number; size?: 's' | 'm'; color?: 'textSoft' }) =>
  value < 10_000 ? (
    <NumberText {...look}>{formatNumber(value)}</NumberText>
  ) : (
    <Amount abbreviated unit="" decimals={1} value={value} {...look} />
  );

const Name = ({ text }: { text: string }) => (
  <AppText kind="small" color="textSoft">
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  box: { gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colors.background },
  card: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  reached: { backgroundColor: colors.accentSoft },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  figure: { flexGrow: 1, flexBasis: 64 },
});
