import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Money } from '../figures/Money';
import { colors, space, type Color } from '../tokens';

interface Sum {
  label: string;
  /** As it came; what is unknown reads "—". */
  value: Numeric | null | undefined;
  color?: Color;
}

interface CardProps {
  sums: Sum[];
  /** What the others add up to: the largest figure, over them. */
  net?: Sum;
  title?: string;
  /** They are on their way. */
  coming?: boolean;
  /** "¥" where the rows below bear it too. */
  unit?: '' | '¥';
  /** "12,850.00", where sums grow long. */
  grouped?: boolean;
  /** What is summed up has no parts, as diamonds have none. */
  whole?: boolean;
  /** Right below the largest figure: says when they aren't the sums of the whole list. */
  note?: React.ReactNode;
}

/** The sums of a list above it. */
export const SumCard = ({ sums, net, title, coming, unit = '', grouped, whole, note }: CardProps) => (
  <Card style={styles.card}>
    {title && <AppText strong>{title}</AppText>}
    {net && (
      <View style={styles.net}>
        <AppText kind="small" color="textSoft">
          {net.label}
        </AppText>
        <Money signed size="l" coming={coming} unit={unit} grouped={grouped} color={net.color} value={net.value} />
        {note}
      </View>
    )}
    <View style={styles.sums}>
      <View style={styles.lines}>
        {sums.map(({ label, value, color }) => (
          <View key={label} style={[styles.sum, sums.length === 2 && styles.half]}>
            <View style={styles.rule} />
            <AppText kind="caption" color="textSoft">
              {label}
            </AppText>
            <Money
              coming={coming}
              signed
              unit={unit}
              grouped={grouped}
              decimals={whole ? 0 : 2}
              color={color}
              value={value}
            />
          </View>
        ))}
      </View>
    </View>
    {!net && note}
  </Card>
);

const RULE_ROOM = space.l + 1;

const styles = StyleSheet.create({
  card: { gap: space.m },
  net: { paddingBottom: space.m, borderBottomWidth: 1, borderBottomColor: colors.line },
  // Each sum has a rule at its left; those at the edge are cut off, in however many lines the sums stand.
  sums: { overflow: 'hidden' },
  lines: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s, marginLeft: -RULE_ROOM },
  sum: { flexGrow: 1, minWidth: '30%', paddingLeft: RULE_ROOM },
  half: { minWidth: '50%' },
  rule: { position: 'absolute', left: 0, top: space.xs, bottom: space.xs, width: 1, backgroundColor: colors.line },
});
