/*
 * Draws the instalments of one order, as four columns on wide screens and as labelled blocks on
 * narrow ones. The screen size picks one of two line components, which get the same data and share
 * `Period` and `Actual`. An instalment counts as paid when `actual` is defined, and this decides
 * its text, weight and colour.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Amount } from '../../../components/figures/Amount';
import { colors, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { formatYuan, toCents } from '../../../services/formats/money';
import type { Instalment } from '../../../services/wallet/instalments';

/** Table of instalments: expected amount, paid amount and date. On narrow screens, labels replace the columns. */
export function InstalmentTable({ instalments }: { instalments: Instalment[] }) {
  const { isNarrow } = useScreenSize();
  // Both candidates are defined at module level. Components created in here would be new on each
  // render, and React would mount all lines afresh.
  const InstalmentLine = isNarrow ? NamedLine : ColumnLine;
  // Each line has its border on top. On wide screens the first border separates the head from the
  // body; on narrow ones there is no head, so `first` removes it.
  return (
    <Card unpadded style={styles.table}>
      {!isNarrow && (
        <View style={styles.head}>
          <Cell column="period" text="期数" />
          <Cell column="pool" text="分红池期数" />
          <Cell column="expected" text="理论期额" />
          <Cell column="actual" text="实际到账" />
        </View>
      )}
      {instalments.map((instalment, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the order never changes, and the number may be missing
        <View key={index} style={[styles.line, isNarrow && styles.tall, index === 0 && isNarrow && styles.first]}>
          <InstalmentLine {...instalment} />
        </View>
      ))}
    </Card>
  );
}

/**
 * The column name is also the key into `styles`. The body cells use the same entries, which keeps
 * the headings above their values.
 */
const Cell = ({ column, text }: { column: 'period' | 'pool' | 'expected' | 'actual'; text: string }) => (
  <View style={styles[column]}>
    <AppText kind="caption" color="textSoft">
      {text}
    </AppText>
  </View>
);

/**
 * Takes out the two values it formats itself; the rest goes to `Period` and `Actual`. `Actual`
 * also needs `expected` to choose its colour, so that is passed again. A missing pool period shows
 * a dash, because an empty cell would look like an error in a table.
 */
const ColumnLine = ({ poolPeriod, expected, ...instalment }: Instalment) => (
  <>
    <View style={styles.period}>
      <Period {...instalment} />
    </View>
    <View style={styles.pool}>
      <AppText kind="small" color="textSoft">
        {poolPeriod === undefined ? '—' : `第${poolPeriod}期`}
      </AppText>
    </View>
    <View style={styles.expected}>
      <AppText kind="small" color="textSoft" style={styles.digits}>
        {formatYuan(expected)}
      </AppText>
    </View>
    <View style={styles.actual}>
      <Actual expected={expected} {...instalment} />
    </View>
  </>
);

/**
 * Without columns to fill, a missing pool period is simply left out instead of being marked with a
 * dash.
 */
const NamedLine = ({ poolPeriod, expected, ...instalment }: Instalment) => (
  <>
    <View style={styles.names}>
      <Period {...instalment} />
      {poolPeriod !== undefined && (
        <AppText kind="small" color="textSoft">
          分红池第{poolPeriod}期
        </AppText>
      )}
      <AppText kind="small" color="textSoft" style={styles.digits}>
        理论期额 {formatYuan(expected)}
      </AppText>
    </View>
    <View style={styles.beside}>
      <Actual expected={expected} {...instalment} />
    </View>
  </>
);

/**
 * Tests for undefined rather than for a falsy value, so a payment of 0 still counts as paid and is
 * shown in bold.
 */
const Period = ({ period, actual }: Pick<Instalment, 'period' | 'actual'>) => (
  <AppText kind="small" strong={actual !== undefined} color={actual === undefined ? 'textSoft' : 'text'}>
    第{period ?? '—'}期
  </AppText>
);

/**
 * The comparison is made in cents, since raw fractions mislead: in JavaScript, 0.3 < 0.1 + 0.2 is
 * true. Less than expected is shown in red, an equal or higher amount in green. The date is
 * omitted if it is missing.
 */
const Actual = ({ expected, actual, paidAt }: Pick<Instalment, 'expected' | 'actual' | 'paidAt'>) =>
  actual === undefined ? (
    <AppText kind="small" color="textFaint">
      等待分红
    </AppText>
  ) : (
    <>
      <Amount color={toCents(actual) < toCents(expected) ? 'danger' : 'success'} value={actual} />
      {paidAt && (
        <AppText kind="caption" color="textFaint" style={[styles.digits, styles.right]}>
          {paidAt}
        </AppText>
      )}
    </>
  );

/**
 * Three columns have fixed shares, 16%, 20% and 41%, and `pool` takes the remaining 23%. If the
 * row is 300 points wide, 16% would be 48, so the minimum of 52 applies: 52 + 60 + 123 leaves 65
 * for `pool`. Tabular digits keep the figures aligned from line to line.
 */
const styles = StyleSheet.create({
  table: { paddingHorizontal: space.l },
  head: { minHeight: 40, flexDirection: 'row', alignItems: 'center' },
  line: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: space.xs,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  tall: { paddingVertical: space.s },
  first: { borderTopWidth: 0 },
  names: { flex: 1 },
  beside: { maxWidth: '50%', alignItems: 'flex-end' },
  // On a phone that is 360 points wide, 16 % would leave hardly any space after "第10期".
  period: { width: '16%', minWidth: 52 },
  pool: { flex: 1 },
  expected: { width: '20%', alignItems: 'flex-end' },
  actual: { width: '41%', alignItems: 'flex-end' },
  digits: { fontVariant: ['tabular-nums'] },
  right: { textAlign: 'right' },
});
