import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Money } from '../../../components/figures/Money';
import { colors, space } from '../../../components/tokens';
import { formatYuan, toCents } from '../../../services/formats/money';
import type { Instalment } from '../../../services/wallet/instalments';

/** Line by line: what should come, what came, and when. */
export const InstalmentTable = ({ instalments }: { instalments: Instalment[] }) => (
  <Card flush style={styles.table}>
    <View style={styles.head}>
      <Cell column="period" word="期数" />
      <Cell column="pool" word="分红池期数" />
      <Cell column="expected" word="理论期额" />
      <Cell column="actual" word="实际到账" />
    </View>
    {instalments.map((instalment, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- they keep their order, and may bear no number
      <Line key={index} {...instalment} />
    ))}
  </Card>
);

const Cell = ({ column, word }: { column: 'period' | 'pool' | 'expected' | 'actual'; word: string }) => (
  <View style={styles[column]}>
    <AppText kind="caption" color="textSoft">
      {word}
    </AppText>
  </View>
);

const Line = ({ period, poolPeriod, expected, actual, paidAt }: Instalment) => (
  <View style={styles.line}>
    <View style={styles.period}>
      <AppText kind="small" strong={actual !== undefined} color={actual === undefined ? 'textSoft' : 'text'}>
        第{period ?? '—'}期
      </AppText>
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
      {actual === undefined ? (
        <AppText kind="small" color="textFaint">
          等待分红
        </AppText>
      ) : (
        <>
          <Money color={toCents(actual) < toCents(expected) ? 'danger' : 'success'} value={actual} />
          {paidAt && (
            <AppText kind="caption" color="textFaint" style={[styles.digits, styles.right]}>
              {paidAt}
            </AppText>
          )}
        </>
      )}
    </View>
  </View>
);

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
  period: { width: '20%' },
  pool: { width: '20%' },
  expected: { width: '24%' },
  actual: { width: '36%', alignItems: 'flex-end' },
  digits: { fontVariant: ['tabular-nums'] },
  right: { textAlign: 'right' },
});
