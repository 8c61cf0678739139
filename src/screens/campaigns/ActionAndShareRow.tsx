import { StyleSheet, View } from 'react-native';

import { Button } from '../../components/controls/Button';
import { space } from '../../components/tokens';

type ButtonProps = React.ComponentProps<typeof Button>;

/** The main button fills the row. The share button is only as wide as its label. */
export const ActionAndShareRow = ({ action, share }: { action: ButtonProps; share: ButtonProps }) => (
  <View style={styles.row}>
    <Button {...action} style={styles.step} />
    <Button kind="outline" {...share} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  step: { flex: 1 },
});
