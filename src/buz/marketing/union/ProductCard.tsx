import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Pill, Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { UnionProduct } from '../../../services/navigation/routeRecords';
import { CommissionBadge } from './CommissionBadge';
import { SelectProductButton } from './SelectProductButton';

interface Props {
  product: UnionProduct;
  /** Places the image above the text. Set this for cards side by side. */
  isVertical?: boolean;
  onPress: () => void;
  /** Adds the product to the merchant's selection or removes it. Without this callback, the card has no button. */
  onSelect?: () => void;
}

/** A factory's product that merchants can promote for a commission. */
export function ProductCard({ product, isVertical, onPress, onSelect }: Props) {
  const { name, image, price, originalPrice, factoryName, stock, sales, isSelected } = product;
  const { width, textScale, isNarrow } = useScreenSize();
  // With less padding, the text below the price doesn't wrap on these screens.
  const needsWidth = isVertical && width / textScale < 375;
  const isChosen = onSelect && isSelected;
  return (
    <Card style={[styles.card, isVertical && styles.high, needsWidth && styles.narrow]}>
      <Touchable pressEffect="shrink" style={isVertical ? styles.vertical : styles.horizontal} onPress={onPress}>
        <View>
          <Picture isProduct uri={image} style={[styles.picture, isVertical && styles.widePicture]} />
          {isChosen && isVertical && (
            <View style={styles.state}>
              <Pill small tone="success" label="已选" />
            </View>
          )}
        </View>
        <View style={[styles.words, isVertical && styles.below]}>
          <AppText strong numberOfLines={2} style={isVertical && isNarrow && styles.twoLines}>
            {name}
          </AppText>
          {isChosen && !isVertical && <Tag label="已选" tone="success" />}
          <View style={[styles.facts, isVertical && !isNarrow && styles.foot]}>
            <AppText kind="small" color="textSoft" numberOfLines={1}>
              来自: {factoryName}
            </AppText>
            <Amount color="accentText" value={price} formerPrice={originalPrice} />
            <CommissionBadge hidesIcon={isVertical} {...product} />
            <View style={styles.counts}>
              <AppText kind="small" color="textSoft">
                库存: {stock}
              </AppText>
              <AppText kind="small" color="textSoft">
                销量: {sales}
              </AppText>
            </View>
          </View>
        </View>
      </Touchable>
      {onSelect && (
        <SelectProductButton
          size="medium"
          selected={isSelected === true}
          label="选品"
          labelSuffix={name}
          onPress={onSelect}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  // Fills the height of the row, so that the buttons of neighbouring cards are on one line.
  high: { flexGrow: 1 },
  narrow: { padding: space.s },
  horizontal: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  vertical: { flexGrow: 1, gap: space.s },
  picture: { width: 100, height: 100, borderRadius: radius.m },
  widePicture: { width: '100%', height: 'auto', aspectRatio: 1 },
  state: { position: 'absolute', top: space.s, left: space.s },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  below: { flexBasis: 'auto' },
  facts: { gap: space.xs },
  // Keeps the prices of neighbouring cards on one line. On narrow screens, the text below the name wraps, so aligning
  // the prices to the bottom isn't enough.
  twoLines: { minHeight: 48 },
  foot: { marginTop: 'auto' },
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s },
});
