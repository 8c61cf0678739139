/*
 * Draws a balance card: a title row, the balance with a withdraw button, and a list of further
 * totals. It keeps no data of its own; the page passes in the figures and the loading flag and
 * gets the button press back through `onWithdraw`. The same flag goes to the balance and to each
 * total, so they switch from loading to loaded together.
 */
import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, FILL_ROW, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  icon: IconName;
  title: string;
  /** Shown at the right end of the title. */
  endContent?: React.ReactNode;
  /** Shown above the balance. Leave it out if the title already names the balance. */
  label?: string;
  /**
   * Null and undefined go to `Amount` unchanged; this card doesn't replace them with 0.
   */
  balance: Numeric | null | undefined;
  isLoading?: boolean;
  onWithdraw: () => void;
  /** Shown below the balance. */
  note?: React.ReactNode;
  /**
   * The label is also the React key of its row, so it must be unique within the list.
   */
  totals: { label: string; value: Numeric | null | undefined }[];
}

/** Shows the balance of an agent or a factory, with a button to withdraw it. */
export function BalanceCard({ icon, title, endContent, label, balance, isLoading, onWithdraw, note, totals }: Props) {
  // On a narrow screen the balance is drawn in size "m" instead of "l", which leaves more room for
  // the button. If both still don't fit, the row wraps.
  const { isNarrow } = useScreenSize();
  return (
    <Card style={styles.card}>
      <CornerDecoration size={140} overflow={{ right: 20, top: 40 }} color="accentSoft" opacity={1} />
      <View style={styles.head}>
        <Icon name={icon} size={22} />
        <AppText style={styles.title}>{title}</AppText>
        {endContent}
      </View>
      {label && (
        <AppText kind="small" color="textSoft">
          {label}
        </AppText>
      )}
      <View style={styles.balance}>
        <Amount abbreviated isLoading={isLoading} size={isNarrow ? 'm' : 'l'} color="accentText" value={balance} />
        <Button label="提现" style={styles.withdraw} onPress={onWithdraw} />
      </View>
      {note}
      <View style={styles.totals}>
        {totals.map(({ label, value }) => (
          <View key={label} style={styles.total}>
            <AppText color="textSoft">{label}</AppText>
            <Amount abbreviated isLoading={isLoading} value={value} />
          </View>
        ))}
      </View>
    </Card>
  );
}

/**
 * `overflow: 'hidden'` cuts off the corner decoration where it reaches over the edge of the card.
 * The bottom padding can be small, because each total row is at least 48 high and centres its
 * content.
 */
const styles = StyleSheet.create({
  card: { gap: space.s, overflow: 'hidden', padding: space.xl, paddingBottom: space.s },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  title: { ...FILL_ROW, flexBasis: 72 },
  balance: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
  },
  withdraw: { minWidth: 86 },
  totals: { marginTop: space.s },
  total: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
