import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { colors, space } from '../../components/tokens';

interface Props {
  /** A `Money` or `Figure` each. */
  figures: { label: string; figure: React.ReactNode }[];
}

/** Three figures side by side, with thin lines between them. */
export const FigureRow = ({ figures }: Props) => (
  <View style={styles.row}>
    {figures.map(({ label, figure }, index) => (
      <View key={label} style={[styles.cell, index > 0 && styles.line]}>
        {figure}
        <AppText kind="small" color="textSoft" center>
          {label}
        </AppText>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end' },
  cell: { flex: 1, alignItems: 'center', gap: space.xxs },
  line: { borderLeftWidth: 1, borderLeftColor: colors.line },
});
