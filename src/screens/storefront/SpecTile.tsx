/*
 * Draws a tile that can be pressed, with a name and an optional price, and leaves it to the parent
 * to decide which tile is selected. The price is compared with undefined, so a price of 0 is still
 * shown.
 */
import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { colors, radius, space } from '../../components/tokens';

interface Props {
  name: string;
  /** Set this if the variants have different prices. */
  price?: number;
  selected: boolean;
  onPress: () => void;
}

/** Button for one variant of a product, such as 500g. */
export const SpecTile = ({ name, price, selected, onPress }: Props) => (
  <Touchable
    aria-pressed={selected}
    accessibilityState={{ selected }}
    pressEffect={selected ? 'lit' : 'sunken'}
    style={[styles.tile, price === undefined && styles.withoutPrice, selected && styles.selected]}
    onPress={onPress}
  >
    <AppText strong={selected}>{name}</AppText>
    {price !== undefined && <Amount value={price} size="xs" />}
  </Touchable>
);

/**
 * Later styles win in the tile's style array: withoutPrice lowers the minimum width from 104 to
 * 96, and selected replaces the background.
 */
const styles = StyleSheet.create({
  tile: {
    minWidth: 104,
    gap: space.xxs,
    paddingVertical: 10,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  withoutPrice: { minWidth: 96, alignItems: 'center' },
  selected: { backgroundColor: colors.lit },
});
