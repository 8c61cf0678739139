import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { colors, radius, space } from '../../components/tokens';

interface Props {
  name: string;
  /** Where it depends on the choice. */
  price?: number;
  selected: boolean;
  onPress: () => void;
}

/** One of the forms in which an article is sold. */
export const SpecTile = ({ name, price, selected, onPress }: Props) => (
  <Touchable
    aria-pressed={selected}
    accessibilityState={{ selected }}
    pressEffect={selected ? 'lit' : 'sunken'}
    style={[styles.tile, price === undefined && styles.low, selected && styles.selected]}
    onPress={onPress}
  >
    <AppText strong={selected}>{name}</AppText>
    {price !== undefined && <Amount value={price} size="xs" />}
  </Touchable>
);

const styles = StyleSheet.create({
  tile: {
    minWidth: 104,
    gap: space.xxs,
    paddingVertical: 10,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  low: { minWidth: 96, alignItems: 'center' },
  selected: { backgroundColor: colors.lit },
});
