import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Amount } from '../figures/Amount';
import { colors, space, type Color } from '../tokens';

interface TotalItem {
  label: string;
  /** The value as the server sent it. If it isn't a number, a dash is shown. */
  value: Numeric | null | undefined;
  color?: Color;
}

interface Props {
  totals: TotalItem[];
  /** The sum of the other totals, shown above them in a larger size. */
  net?: TotalItem;
  title?: string;
  isLoading?: boolean;
  /** Use ¥ if the rows of the list show it, too. */
  unit?: '' | '¥';
  /** Writes 12,850.00 instead of 12850.00. */
  hasThousandsSeparators?: boolean;
  /** Whether the amounts never have decimals, such as diamonds. */
  isWholeNumber?: boolean;
  /** Shown below the largest amount, for example if the totals don't cover the whole list. */
  note?: React.ReactNode;
}

/** The totals of a list, shown above it. */
export const TotalsCard = ({
  totals,
  net,
  title,
  isLoading,
  unit = '',
  hasThousandsSeparators,
  isWholeNumber,
  note,
}: Props) => (
  <Card style={styles.card}>
    {title && <AppText strong>{title}</AppText>}
    {net && (
      <View style={styles.net}>
        <AppText kind="small" color="textSoft">
          {net.label}
        </AppText>
        <Amount
          showsSign
          size="l"
          isLoading={isLoading}
          unit={unit}
          hasThousandsSeparators={hasThousandsSeparators}
          color={net.color}
          value={net.value}
        />
        {note}
      </View>
    )}
    <View style={styles.sums}>
      <View style={styles.lines}>
        {totals.map(({ label, value, color }) => (
          <View key={label} style={[styles.sum, totals.length === 2 && styles.half]}>
            <View style={styles.rule} />
            <AppText kind="caption" color="textSoft">
              {label}
            </AppText>
            <Amount
              isLoading={isLoading}
              showsSign
              unit={unit}
              hasThousandsSeparators={hasThousandsSeparators}
              decimals={isWholeNumber ? 0 : 2}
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

const LINE_SPACE = space.l + 1;

const styles = StyleSheet.create({
  card: { gap: space.m },
  net: { paddingBottom: space.m, borderBottomWidth: 1, borderBottomColor: colors.line },
  // Each total has a line on its left. The negative margin hides this line at the left edge of the card, also if the
  // totals wrap.
  sums: { overflow: 'hidden' },
  lines: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s, marginLeft: -LINE_SPACE },
  sum: { flexGrow: 1, minWidth: '30%', paddingLeft: LINE_SPACE },
  half: { minWidth: '50%' },
  rule: { position: 'absolute', left: 0, top: space.xs, bottom: space.xs, width: 1, backgroundColor: colors.line },
});
