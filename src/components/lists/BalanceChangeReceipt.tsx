import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Tag } from '../controls/Badge';
import { Amount } from '../figures/Amount';
import { space } from '../tokens';
import { DashedLine } from './DashedLine';
import { ReceiptLine, ReceiptPaper } from './ReceiptPaper';

interface Props {
  /** Negative for expenses. */
  amount: Numeric | null;
  /** Sign of the amount. Needed if the amount doesn't tell income from expenses, for example because it may be 0. */
  sign?: '+' | '-';
  isIncome: boolean;
  /** Text of the tag for income, such as 收入 (income) or 入账 (received). Expenses always show 支出 (expense). */
  incomeLabel: string;
  details: (readonly [label: string, value: unknown])[];
}

/** Details of an income or expense, drawn as a paper receipt. */
export function BalanceChangeReceipt({ amount, sign, isIncome, incomeLabel, details }: Props) {
  const tone = isIncome ? 'success' : 'danger';
  return (
    <ReceiptPaper>
      <View style={styles.sum}>
        <AppText kind="small" color="textSoft">
          变动金额
        </AppText>
        <Amount showsSign size="l" maxDigits={5} sign={sign} color={tone} value={amount} />
        <View>
          <Tag tone={tone} label={isIncome ? incomeLabel : '支出'} />
        </View>
      </View>
      <DashedLine />
      {details.map(([label, value]) => (
        <ReceiptLine key={label} label={label} value={value} />
      ))}
    </ReceiptPaper>
  );
}

const styles = StyleSheet.create({ sum: { alignItems: 'center', gap: space.xs, paddingVertical: space.s } });
