/*
 * Draws a product of the mall as a card for a grid, and a placeholder grid of the same shape. The
 * card consists of a large area that opens the product and, outside of it, two buttons for the
 * cart and for buying. All three only call back, so the parent decides what happens. Narrow
 * screens get other rules for the name, the price and the buttons. The placeholder reuses the
 * cell, card and picture styles, so a change to them affects both.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Pill } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { getDisplayableImageUrl } from '../../services/mall/mallImages';
import type { TerminalProduct } from '../../services/mall/terminalGoods';

interface Props {
  product: TerminalProduct;
  onOpen: () => void;
  onAdd: () => void;
  onBuy: () => void;
}

/** A product in the materials mall, with buttons to add it to the cart and to buy it. */
export const MallGoodsCard = ({ product, onOpen, onAdd, onBuy }: Props) => {
  const { isNarrow } = useScreenSize();
  // Later styles win, so on narrow screens a `flexBasis` of 'auto' replaces 48 and each button
  // starts from the width of its label.
  const action = [styles.action, isNarrow && styles.narrow];
  const { name, image, description, price, stock, is_new, is_recommend } = product;
  // A stock of null hides both the pill and the number, 0 shows 库存 0 without the pill, and 5 shows
  // both. The empty `between` view takes up the free width, which keeps 有货 at the right edge even
  // if no other pill is shown. The button labels for screen readers include the product name,
  // because the visible words are the same on each card.
  return (
    <View style={styles.cell}>
      <View style={styles.card}>
        <Touchable pressEffect="background" style={styles.goods} onPress={onOpen}>
          <Picture isProduct uri={getDisplayableImageUrl(image)} style={styles.picture} />
          <View style={styles.signs}>
            {is_recommend === 1 && <Pill small label="推荐" tone="running" />}
            {is_new === 1 && <Pill small label="新品" />}
            <View style={styles.between} />
            {stock !== null && stock > 0 && <Pill small label="有货" tone="white" />}
          </View>
          <View style={styles.words}>
            <AppText strong numberOfLines={2} style={[styles.name, isNarrow && styles.twoLines]}>
              {name}
            </AppText>
            <View style={!isNarrow && styles.foot}>
              {description && (
                <AppText kind="small" color="textSoft" numberOfLines={1}>
                  {description}
                </AppText>
              )}
              <View style={styles.facts}>
                <Amount size="m" decimals="shortest" value={price} />
                {stock !== null && (
                  <AppText kind="caption" color="textFaint">
                    库存 {stock}
                  </AppText>
                )}
              </View>
            </View>
          </View>
        </Touchable>
        <View style={styles.actions}>
          <Button
            kind="outline"
            size="medium"
            label="购物车"
            accessibilityLabel={`把${name}加入购物车`}
            style={action}
            onPress={onAdd}
          />
          <Button
            kind="ink"
            size="medium"
            label="购买"
            accessibilityLabel={`购买${name}`}
            style={action}
            onPress={onBuy}
          />
        </View>
      </View>
    </View>
  );
};

/**
 * Draws four cards in two rows, the second row fainter. These cells share one wrapping row, so
 * `half` has to replace the growing width of `cell` with a fixed 50%; otherwise they wouldn't form
 * two columns.
 */
export const GoodsGridSkeleton = () => (
  <Skeleton>
    <View style={styles.skeletonGrid}>
      {[1, 1, 0.6, 0.6].map((opacity, index) => (
        <View key={index} style={[styles.cell, styles.half, { opacity }]}>
          <View style={styles.card}>
            <View style={[styles.picture, styles.skeletonImage]} />
            <View style={[styles.words, styles.lines]}>
              <SkeletonBlock width={120} height={16} />
              <SkeletonBlock width={64} height={24} />
            </View>
          </View>
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * Each cell has half of `space.m` on either side, so two neighbours are a full `space.m` apart.
 * `card`, `goods` and `words` all grow, which puts the buttons of cards of equal height on one
 * line, and the automatic margin of `foot` moves the price down to them. The `minHeight` of 40 in
 * `twoLines` is twice the `lineHeight` of 20 in `name`, so the two must change together.
 */
const styles = StyleSheet.create({
  cell: { flex: 1, paddingHorizontal: space.m / 2, paddingBottom: space.m },
  card: { flex: 1, overflow: 'hidden', borderRadius: radius.l, backgroundColor: colors.card },
  picture: { aspectRatio: 1 },
  signs: {
    position: 'absolute',
    top: space.s,
    left: space.s,
    right: space.s,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.xs,
  },
  between: { flex: 1 },
  goods: { flexGrow: 1 },
  words: { flexGrow: 1, paddingTop: space.s, paddingHorizontal: space.m },
  name: { lineHeight: 20 },
  // Keeps the prices of neighbouring cards on one line. On narrow screens, the text below the name wraps, so aligning
  // the prices to the bottom isn't enough.
  twoLines: { minHeight: 40 },
  foot: { marginTop: 'auto' },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: space.s,
    paddingVertical: space.xs,
  },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    padding: space.m,
    paddingTop: space.xs,
  },
  action: { flexGrow: 1, flexBasis: 48, paddingHorizontal: 0 },
  // The button with the longer label gets more width.
  narrow: { flexBasis: 'auto' },
  skeletonGrid: { flexDirection: 'row', flexWrap: 'wrap' },
  half: { flexBasis: '50%', flexGrow: 0 },
  skeletonImage: { backgroundColor: colors.skeleton },
  lines: { gap: space.m, paddingBottom: space.xl },
});
