import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Tag } from '../controls/Badge';
import { Money } from '../figures/Money';
import { space } from '../tokens';
import { DashedLine } from './DashedLine';
import { Receipt, ReceiptLine } from './Receipt';

interface Props {
  /** Below 0 for what went out. */
  amount: Numeric | null;
  /** Where the amount doesn't tell the direction: it may be 0. */
  sign?: '+' | '-';
  isIncome: boolean;
  /** What it is called when money comes in: "收入", "入账". */
  income: string;
  facts: (readonly [label: string, value: unknown])[];
}

/** One entry of a ledger of money: how much, which way, and what is known of it. */
export function RecordReceipt({ amount, sign, isIncome, income, facts }: Props) {
  const tone = isIncome ? 'success' : 'danger';
  return (
    <Receipt>
      <View style={styles.sum}>
        <AppText kind="small" color="textSoft">
          变动金额
        </AppText>
        <Money signed size="l" room={5} sign={sign} color={tone} value={amount} />
        <View>
          <Tag tone={tone} label={isIncome ? income : '支出'} />
        </View>
      </View>
      <DashedLine />
      {facts.map(([label, value]) => (
        <ReceiptLine key={label} label={label} value={value} />
      ))}
    </Receipt>
  );
}

const styles = StyleSheet.create({ sum: { alignItems: 'center', gap: space.xs, paddingVertical: space.s } });
