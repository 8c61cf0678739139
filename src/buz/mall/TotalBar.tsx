/*
 * Lays out a total beside a button, and passes everything except the total on to that button.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { space } from '../../components/tokens';

/**
 * Taking these types from Button keeps the bar in step with it. Another button property must be
 * added to this list before callers can pass it.
 */
interface Props extends Pick<React.ComponentProps<typeof Button>, 'label' | 'busy' | 'onPress'> {
  total: number;
}

/** A footer with the total amount and the button for the next step. */
export const TotalBar = ({ total, ...button }: Props) => (
  <View style={styles.bar}>
    <View style={styles.sum}>
      <AppText kind="small" color="textSoft">
        合计：
      </AppText>
      <Amount size="m" value={total} />
    </View>
    <Button style={styles.button} {...button} />
  </View>
);

/**
 * The sum takes the spare width and so pushes the button to the right edge. If the button wraps,
 * flex-end keeps it there.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end', gap: space.m },
  sum: { flexGrow: 1 },
  button: { minWidth: 132 },
});
