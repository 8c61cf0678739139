import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { PromotionOrder } from '../../../services/navigation/routeRecords';
import { formatNumber, getPromotionResults } from './orders';
import { getCompletionRate } from './promotionMetrics';

interface Props {
  order: PromotionOrder;
  /** Set this on the detail page to also show the unit and the completion rate. */
  detailed?: boolean;
  children?: React.ReactNode;
}

/** The unit is part of the label. After the number, it could wrap onto a line of its own. */
const COUNT_UNIT = ' (次)';

/** The expected number of views, clicks and purchases. */
export const EstimatedResults = ({ order, detailed, children }: Props) => (
  <View style={[styles.box, detailed && styles.card]}>
    <AppText strong>预估数据</AppText>
    <View style={styles.figures}>
      {getPromotionResults(order).map(({ name, estimated }) => (
        <View key={name} style={styles.figure}>
          <ResultLabel text={`预估${name}${detailed ? COUNT_UNIT : ''}`} />
          <ResultNumber color="textSoft" value={estimated} />
        </View>
      ))}
    </View>
    {children}
  </View>
);

/** The actual number of views, clicks and purchases. */
export function ActualResults({ order, detailed, children }: Props) {
  const { isNarrow } = useScreenSize();
  // Three numbers must fit side by side.
  const size = isNarrow ? 's' : 'm';
  return (
    <View style={[styles.box, detailed && styles.card, styles.reached]}>
      <AppText strong>实际数据</AppText>
      <View style={styles.figures}>
        {getPromotionResults(order).map(({ name, estimated, actual }) => (
          <View key={name} style={styles.figure}>
            <ResultLabel text={`实际${name}${detailed ? COUNT_UNIT : ''}`} />
            {actual ? <ResultNumber size={size} value={actual} /> : <NumberText size={size}>-</NumberText>}
            {detailed && Boolean(actual) && <ResultLabel text={`完成率 ${getCompletionRate(actual, estimated)}%`} />}
          </View>
        ))}
      </View>
      {children}
    </View>
  );
}

/** Shows "5,420" or "10.6万" (106,000). The "万" is smaller, so that three numbers fit side by side. */
const ResultNumber = ({ value, ...look }: { value: number; size?: 's' | 'm'; color?: 'textSoft' }) =>
  value < 10_000 ? (
    <NumberText {...look}>{formatNumber(value)}</NumberText>
  ) : (
    <Amount abbreviated unit="" decimals={1} value={value} {...look} />
  );

const ResultLabel = ({ text }: { text: string }) => (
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
