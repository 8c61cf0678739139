/*
 * Lays out pairs of label and figure as columns of equal width inside one card. The caller passes
 * each figure ready-made as a node, and the label doubles as the React key, so labels must differ
 * within one card.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';

/** A few figures side by side, each over what it counts. */
export const Counts = ({ counts }: { counts: { label: string; figure: React.ReactNode }[] }) => (
  <Card style={styles.card}>
    {counts.map(({ label, figure }) => (
      <View key={label} style={styles.count}>
        {figure}
        <AppText kind="small" color="textSoft">
          {label}
        </AppText>
      </View>
    ))}
  </Card>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row' },
  count: { flex: 1, alignItems: 'center' },
});
