/*
 * Draws one product as a pressable row with a picture on the left and name, points, sales and
 * price on the right. The add button is a sibling of the pressable row, not its child, and lies
 * over the row's lower right corner. That way a press on the button calls `onAdd` and a press
 * elsewhere on the row calls `onPress`.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { AddButton } from '../../components/controls/AddButton';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { colors, radius, space, TEXT_BESIDE_IMAGE, typography } from '../../components/tokens';
import type { StorefrontProduct } from './products';

interface Props {
  product: StorefrontProduct;
  /**
   * The row doesn't know its position in the list, so the parent decides where a dividing line is
   * needed.
   */
  hasTopBorder: boolean;
  onPress: () => void;
  /** Leave this out if the product can't be bought, such as in a preview. */
  onAdd?: () => void;
}

export function GoodsRow({ product, hasTopBorder, onPress, onAdd }: Props) {
  const { name, image, price, originPrice, points, sold } = product;
  return (
    <View style={hasTopBorder && styles.topBorder}>
      <Touchable pressEffect="shrink" style={styles.row} onPress={onPress}>
        <Picture isProduct uri={image} style={styles.picture} />
        <View style={styles.words}>
          <AppText strong numberOfLines={2} style={styles.name}>
            {name}
          </AppText>
          <View style={styles.facts}>
            <Tag label={`返${points}积分`} tone="gold" />
            <AppText kind="caption" color="textFaint">
              月售 {sold}
            </AppText>
          </View>
          <View style={styles.price}>
            <Amount value={price} formerPrice={originPrice} decimals={1} color="accentText" />
          </View>
        </View>
      </Touchable>
      {onAdd && <AddButton label={`加入购物车：${name}`} size={ADD_BUTTON_SIZE} style={styles.add} onPress={onAdd} />}
    </View>
  );
}

const IMAGE_SIZE = 80;
/**
 * Sets the button's size and also the room that the price line keeps free for it: 32 plus
 * `space.xs` on the right. Use this constant for both, or a long price could run under the button.
 */
const ADD_BUTTON_SIZE = 32;

/**
 * The row may wrap: if the text column can't get its basis of 96 beside the picture of 80, it
 * moves below it. `flexBasis` has to follow the spread of `TEXT_BESIDE_IMAGE` to take precedence
 * over a value from there. `marginTop: 'auto'` pushes the price to the bottom of the column, level
 * with the button.
 */
const styles = StyleSheet.create({
  topBorder: { borderTopWidth: 1, borderTopColor: colors.line },
  row: { minHeight: 104, flexDirection: 'row', flexWrap: 'wrap', gap: space.m, paddingVertical: space.m },
  picture: { width: IMAGE_SIZE, height: IMAGE_SIZE, borderRadius: radius.m },
  words: { ...TEXT_BESIDE_IMAGE, flexBasis: 96, gap: space.xs },
  name: { lineHeight: typography.small.lineHeight },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s, rowGap: space.xs },
  // Leaves the corner free for the add button.
  price: {
    minHeight: ADD_BUTTON_SIZE,
    justifyContent: 'center',
    marginTop: 'auto',
    paddingRight: ADD_BUTTON_SIZE + space.xs,
  },
  add: { position: 'absolute', right: 0, bottom: space.m + space.xxs },
});
