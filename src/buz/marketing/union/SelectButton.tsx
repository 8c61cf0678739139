import { StyleSheet } from 'react-native';

import { Button } from '../../../components/controls/Button';
import { colors } from '../../../components/tokens';

interface Props extends Pick<React.ComponentProps<typeof Button>, 'size' | 'labelSuffix' | 'onPress'> {
  selected: boolean;
  /** Of a product that isn't selected yet. */
  label: string;
}

/** Takes a product into the merchant's own choice, or out of it. The next step of its own page, and one of many on a card. */
export const SelectButton = ({ selected, label, ...button }: Props) =>
  selected ? (
    <Button kind="outline" icon="xshoucang" label="已选品" style={styles.selected} {...button} />
  ) : (
    <Button kind={button.size ? 'ink' : 'primary'} icon="xtianjia" label={label} {...button} />
  );

const styles = StyleSheet.create({
  selected: { borderColor: colors.lit, backgroundColor: colors.lit },
});
