import { StyleSheet } from 'react-native';

import { Button } from '../../../components/controls/Button';
import { colors } from '../../../components/tokens';

interface Props extends Pick<React.ComponentProps<typeof Button>, 'size' | 'labelSuffix' | 'onPress'> {
  selected: boolean;
  /** The label while the product isn't selected. */
  label: string;
}

/**
 * Adds the product to the merchant's selection or removes it. On cards, where `size` is set, the button is less
 * prominent than on the product page.
 */
export const SelectProductButton = ({ selected, label, ...button }: Props) =>
  selected ? (
    <Button kind="outline" icon="xshoucang" label="已选品" style={styles.selected} {...button} />
  ) : (
    <Button kind={button.size ? 'ink' : 'primary'} icon="xtianjia" label={label} {...button} />
  );

const styles = StyleSheet.create({
  selected: { borderColor: colors.lit, backgroundColor: colors.lit },
});
