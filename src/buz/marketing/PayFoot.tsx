/*
 * Puts a captioned sum and a button into one row. The props for the button take their types from
 * Button itself and are passed on in a rest object, so this component holds no logic of its own
 * for them.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { space } from '../../components/tokens';

interface Props extends Pick<React.ComponentProps<typeof Button>, 'label' | 'disabled' | 'onPress'> {
  /** Before the sum. */
  name: string;
  /**
   * Passed on as a plain number, since Amount does the formatting.
   */
  sum: number;
}

/** At the foot of a page that sells something: what it costs, and the next step. */
export const PayFoot = ({ name, sum, ...button }: Props) => (
  <View style={styles.bar}>
    <View style={styles.sum}>
      <AppText kind="small" color="textSoft">
        {name}
      </AppText>
      <Amount size="m" decimals="shortest" value={sum} />
    </View>
    <Button style={styles.button} {...button} />
  </View>
);

/**
 * The sum takes the free width, which pushes the button to the right edge until the row wraps.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end', gap: space.m },
  sum: { flexGrow: 1 },
  button: { minWidth: 140 },
});
