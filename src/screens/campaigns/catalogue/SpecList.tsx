/*
 * Shows the variants of a product as a column of pressable rows, with a check mark on the chosen
 * one. The list doesn't store the choice: a press reports the row's index, and the parent passes
 * it back as `selectedIndex`. Since an order is created with that index, `specs` must be in the
 * same order as the product's own variants.
 */
import { StyleSheet, View } from 'react-native';

import type { TalentProductSpec } from '../../../api/base/talentCampaigns';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { formatSpecPriceAndStock, isSoldOut, type CampaignVariant } from '../../../services/campaigns/products';

interface Props {
  variant: CampaignVariant;
  specs: TalentProductSpec[];
  /**
   * Undefined if nothing is chosen. 0 is a valid choice, so compare this value instead of testing
   * whether it is truthy.
   */
  selectedIndex?: number;
  /**
   * Blocks all rows. Rows that are sold out are blocked even without it.
   */
  disabled?: boolean;
  onChoose: (index: number) => void;
}

/** Lists the variants (规格) of a product with their prices. */
export const SpecList = ({ variant, specs, selectedIndex, disabled, onChoose }: Props) => (
  <View style={styles.list}>
    {specs.map((spec, index) => {
      const soldOut = isSoldOut(spec);
      // A variant that is sold out never looks chosen, even if the parent still holds its index.
      // If `selectedIndex` is 1 and row 1 is sold out, no row has a check mark, so the code that
      // starts the order must check the stock itself, as `useStartOrder` does.
      const isChosen = index === selectedIndex && !soldOut;
      return (
        <Touchable
          // oxlint-disable-next-line react/no-array-index-key -- variants have no id, orders refer to them by index
          key={index}
          accessibilityLabel={`${spec.name}，${formatSpecPriceAndStock(variant, spec)}`}
          aria-selected={isChosen}
          disabled={disabled || soldOut}
          style={[styles.spec, isChosen && styles.chosen, soldOut && styles.soldOut]}
          onPress={() => onChoose(index)}
        >
          <View style={styles.words}>
            <AppText strong>{spec.name}</AppText>
            <AppText kind="small" color={isChosen ? 'text' : 'textSoft'}>
              {formatSpecPriceAndStock(variant, spec)}
            </AppText>
          </View>
          {isChosen && <Icon name="check" size={20} />}
        </Touchable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: space.s },
  spec: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  chosen: { backgroundColor: colors.lit },
  soldOut: { opacity: 0.5 },
  words: { flex: 1 },
});
