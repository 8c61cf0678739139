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
  /** At the right of the title. */
  end?: React.ReactNode;
  /** Over the balance, where the title says something else. */
  label?: string;
  balance: Numeric | null | undefined;
  /** The sums are on their way. */
  coming?: boolean;
  onWithdraw: () => void;
  /** Under the balance. */
  note?: React.ReactNode;
  totals: { label: string; value: Numeric | null | undefined }[];
}

/** What an agent or a factory can take out, and what it belongs to. */
export function BalanceCard({ icon, title, end, label, balance, coming, onWithdraw, note, totals }: Props) {
  const { isNarrow } = useScreenSize();
  return (
    <Card style={styles.card}>
      <CornerDecoration size={140} overflow={{ right: 20, top: 40 }} color="accentSoft" opacity={1} />
      <View style={styles.head}>
        <Icon name={icon} size={22} />
        <AppText style={styles.title}>{title}</AppText>
        {end}
      </View>
      {label && (
        <AppText kind="small" color="textSoft">
          {label}
        </AppText>
      )}
      <View style={styles.balance}>
        <Amount abbreviated isLoading={coming} size={isNarrow ? 'm' : 'l'} color="accentText" value={balance} />
        <Button label="提现" style={styles.withdraw} onPress={onWithdraw} />
      </View>
      {note}
      <View style={styles.totals}>
        {totals.map(({ label, value }) => (
          <View key={label} style={styles.total}>
            <AppText color="textSoft">{label}</AppText>
            <Amount abbreviated isLoading={coming} value={value} />
          </View>
        ))}
      </View>
    </Card>
  );
}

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
