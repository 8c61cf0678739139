/*
 * Draws the receipt of one transaction: the signed amount with its status, then the groups of
 * facts, then the remark. Facts are filtered before anything of their group is drawn, so a group
 * never leaves a title without lines. `Part` gives the groups and the remark the same dashed line
 * and heading.
 */
import { isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText, type Numeric } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { DashedLine } from '../../components/lists/DashedLine';
import { ReceiptLine, ReceiptPaper } from '../../components/lists/ReceiptPaper';
import { space } from '../../components/tokens';
import type { TransactionStatus } from './transactionStatus';

interface Props {
  /** Shown above the amount. */
  title: string;
  amount: Numeric | null | undefined;
  /**
   * Decides both the sign and the colour of the amount: true gives "+" in `success`, false gives
   * "-" in `danger`.
   */
  isIncome: boolean;
  hasThousandsSeparators?: boolean;
  status: TransactionStatus;
  /** Details of the transaction. Empty values are left out, and so are groups without any value. */
  groups: Group[];
  /**
   * Gets a part of its own below the groups, which is left out if the remark reads as empty text.
   */
  remark?: string;
}

/**
 * The title is the React key of the group, and each label that of its line. Titles must therefore
 * differ within a receipt, and labels within a group.
 */
interface Group {
  title: string;
  facts: (readonly [label: string, value: unknown])[];
}

/** Shows the details of one transaction of an agent or a factory. */
export const TransactionReceipt = ({
  title,
  amount,
  isIncome,
  hasThousandsSeparators,
  status,
  groups,
  remark,
}: Props) => (
  <ReceiptPaper>
    <View style={styles.sum}>
      <AppText color="textSoft" center>
        {title}
      </AppText>
      <Amount
        size="l"
        hasThousandsSeparators={hasThousandsSeparators}
        maxDigits={5}
        sign={isIncome ? '+' : '-'}
        color={isIncome ? 'success' : 'danger'}
        value={amount}
      />
      <View>
        <Tag tone={status.tone} label={status.label} />
      </View>
    </View>
    {groups.map((group) => {
      // An element counts as a value without being read as text, so it keeps its line even if it
      // draws nothing. Of an element, a filled text and an empty text, two lines remain.
      const facts = group.facts.filter(([, value]) => isValidElement(value) || readText(value) !== '');
      return (
        facts.length > 0 && (
          <Part key={group.title} title={group.title}>
            {facts.map(([label, value]) => (
              <ReceiptLine key={label} label={label} value={value} />
            ))}
          </Part>
        )
      );
    })}
    {readText(remark) !== '' && (
      <Part title="备注">
        <AppText selectable>{remark}</AppText>
      </Part>
    )}
  </ReceiptPaper>
);

const Part = ({ title, children }: { title: string; children: React.ReactNode }) => (
  <View style={styles.group}>
    <DashedLine />
    <AppText strong accessibilityRole="header">
      {title}
    </AppText>
    {children}
  </View>
);

const styles = StyleSheet.create({
  sum: { alignItems: 'center', gap: space.xs, paddingVertical: space.s },
  group: { gap: space.m },
});
