/*
 * Shows the variants of one product as tiles, with the picture, the name and the price of the
 * current choice above them. The owner holds both the product and the chosen variant: a tap on a
 * tile goes out through onSelect and returns as spec. Neither confirming nor closing hides the
 * sheet by itself, because it stays visible until the owner clears product.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Amount } from '../../components/figures/Amount';
import { Sheet } from '../../components/layers/Sheet';
import { radius, space } from '../../components/tokens';
import { getPrice } from './cart';
import type { StorefrontProduct, StorefrontSpec } from './products';
import { SpecTile } from './SpecTile';

interface Props {
  /** The sheet is open while a product is set. */
  product?: StorefrontProduct;
  /**
   * Matched to the tiles by name, so names must be unique within a product. While it is unset, the
   * head shows the product's own price.
   */
  spec?: StorefrontSpec;
  onSelect: (spec: StorefrontSpec) => void;
  /**
   * The handler has to clear the product too, as the one in ShopDetail does after adding to the
   * cart.
   */
  onConfirm: () => void;
  onClose: () => void;
}

/** Lets the user choose a variant of a product, such as 500g, before it is added to the cart. */
export const SpecSheet = ({ product, spec, onSelect, onConfirm, onClose }: Props) => (
  <Sheet
    label="选择规格"
    visible={Boolean(product)}
    onClose={onClose}
    footer={<Button label="确认" onPress={onConfirm} />}
  >
    {product && (
      <>
        <View style={styles.head}>
          <Picture isProduct uri={product.image} style={styles.picture} />
          <View style={styles.words}>
            <AppText kind="title" numberOfLines={2}>
              {product.name}
            </AppText>
            <Amount value={getPrice(product, spec)} size="m" color="accentText" />
          </View>
          <IconButton name="xguanbi" color="textSoft" label="关闭" style={styles.close} onPress={onClose} />
        </View>
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          选择规格
        </AppText>
        <View style={styles.specs}>
          {product.specs?.map((each) => (
            <SpecTile
              key={each.name}
              name={each.name}
              price={getPrice(product, each)}
              selected={each.name === spec?.name}
              onPress={() => onSelect(each)}
            />
          ))}
        </View>
      </>
    )}
  </Sheet>
);

/**
 * Also the minimum height of the text column, which puts the price level with the picture's lower
 * edge when the name is short.
 */
const IMAGE_SIZE = 80;

/**
 * The negative margins of the close button move it towards the corner of the sheet.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.l, paddingTop: space.l },
  picture: { width: IMAGE_SIZE, height: IMAGE_SIZE, borderRadius: radius.m },
  words: { flex: 1, minHeight: IMAGE_SIZE, justifyContent: 'space-between' },
  close: { marginTop: -space.m, marginRight: -space.m },
  title: { marginTop: space.l },
  specs: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
