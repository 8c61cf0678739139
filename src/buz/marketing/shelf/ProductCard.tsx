/*
 * Draws one product with its price, stock and sales, and offers switches for selling and
 * recommending it. The card keeps no state: it reads both flags from the product and reports
 * presses through the callbacks, so a switch moves only once the parent passes in a changed
 * product. The switches lie outside the pressable upper part, which keeps toggling apart from
 * opening the product.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { SwitchIndicator } from '../../../components/controls/SwitchRow';
import { Amount } from '../../../components/figures/Amount';
import { MIN_TOUCH_SIZE, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import type { WindowProduct } from './products';

interface Props {
  product: WindowProduct;
  /**
   * The callbacks receive the product as it was drawn, with its flags still at their old values.
   * The receiver has to invert them itself.
   */
  onToggleShelf: (product: WindowProduct) => void;
  onToggleRecommended: (product: WindowProduct) => void;
  onPress: (product: WindowProduct) => void;
}

/** A product as its merchant sees it, with switches to sell it and to recommend it. */
export function ProductCard({ product, onToggleShelf, onToggleRecommended, onPress }: Props) {
  // The two flags are independent. A product taken off the shelf fades and loses its
  // recommendation switch, but a set isRecommended stays set and its tag stays visible.
  const { name, image, price, originalPrice, stock, sales, isOnShelf, isRecommended } = product;
  return (
    <Card style={[styles.card, !isOnShelf && styles.off]}>
      <Touchable pressEffect="shrink" style={styles.goods} onPress={() => onPress(product)}>
        <Picture isProduct uri={image} style={styles.picture} />
        <View style={styles.words}>
          <View style={styles.name}>
            <AppText strong numberOfLines={2} style={styles.fill}>
              {name}
            </AppText>
            {isRecommended && <Tag label="推荐" tone="accent" />}
          </View>
          <Amount color="accentText" value={price} formerPrice={originalPrice} />
          <AppText kind="small" color="textSoft">
            库存: {stock} · 销量: {sales}
          </AppText>
        </View>
      </Touchable>
      <View style={styles.switches}>
        <ProductSwitch label="上架" productName={name} on={isOnShelf} onPress={() => onToggleShelf(product)} />
        {isOnShelf && (
          <ProductSwitch
            label="推荐"
            productName={name}
            on={isRecommended}
            onPress={() => onToggleRecommended(product)}
          />
        )}
      </View>
    </Card>
  );
}

interface ToggleProps {
  label: string;
  /** Part of the accessibility label, since every card has the same switches. */
  productName: string;
  on: boolean;
  onPress: () => void;
}

/**
 * The whole row is the switch, label included, so the indicator needs no press handler of its own.
 * The role and the checked state are set here on the row for screen readers.
 */
const ProductSwitch = ({ label, productName, on, onPress }: ToggleProps) => (
  <Touchable
    accessibilityRole="switch"
    accessibilityLabel={`${label}，${productName}`}
    aria-checked={on}
    style={styles.toggle}
    onPress={onPress}
  >
    <AppText color="textSoft">{label}</AppText>
    <SwitchIndicator on={on} busy={false} disabled={false} />
  </Touchable>
);

/**
 * The opacity applies to the whole card, so the switch that brings a product back is faded too,
 * though it can still be pressed.
 */
const styles = StyleSheet.create({
  card: { paddingBottom: space.xs },
  off: { opacity: 0.6 },
  goods: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  picture: { width: 100, height: 100, borderRadius: radius.m },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  name: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  fill: { flex: 1 },
  switches: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.xl },
  toggle: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
});
