import { StyleSheet, View } from 'react-native';

import { Button } from '../../components/controls/Button';
import { space } from '../../components/tokens';

type ButtonProps = React.ComponentProps<typeof Button>;

/** The next step, and beside it, as wide as its words, the way to tell friends. */
export const StepRow = ({ step, share }: { step: ButtonProps; share: ButtonProps }) => (
  <View style={styles.row}>
    <Button {...step} style={styles.step} />
    <Button kind="outline" {...share} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  step: { flex: 1 },
});
