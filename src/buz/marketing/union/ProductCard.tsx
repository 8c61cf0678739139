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
import { Commission } from './Commission';
import { SelectButton } from './SelectButton';

interface Props {
  product: UnionProduct;
  /** The picture stands over the words, for cards side by side. */
  standing?: boolean;
  onPress: () => void;
  /** Takes the product into the merchant's own choice, or out of it. */
  onSelect?: () => void;
}

/** Goods that a merchant can promote: what they cost, and what they bring. */
export function ProductCard({ product, standing, onPress, onSelect }: Props) {
  const { name, image, price, originalPrice, factoryName, stock, sales, isSelected } = product;
  const { isNarrow } = useScreenSize();
  const isChosen = onSelect && isSelected;
  return (
    <Card style={[styles.card, standing && styles.high, standing && isNarrow && styles.narrow]}>
      <Touchable pressEffect="shrink" style={standing ? styles.standing : styles.lying} onPress={onPress}>
        <View>
          <Picture isProduct uri={image} style={[styles.picture, standing && styles.widePicture]} />
          {isChosen && standing && (
            <View style={styles.state}>
              <Pill small tone="success" label="已选" />
            </View>
          )}
        </View>
        <View style={[styles.words, standing && styles.below]}>
          <AppText strong numberOfLines={2} style={standing && isNarrow && styles.twoLines}>
            {name}
          </AppText>
          {isChosen && !standing && <Tag label="已选" tone="success" />}
          <View style={[styles.facts, standing && !isNarrow && styles.foot]}>
            <AppText kind="small" color="textSoft" numberOfLines={1}>
              来自: {factoryName}
            </AppText>
            <Amount color="accentText" value={price} formerPrice={originalPrice} />
            <Commission plain={standing} {...product} />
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
        <SelectButton size="medium" selected={isSelected === true} label="选品" labelSuffix={name} onPress={onSelect} />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  // As high as its neighbour, with the buttons of both in one line.
  high: { flexGrow: 1 },
  narrow: { padding: space.s },
  lying: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  standing: { flexGrow: 1, gap: space.s },
  picture: { width: 100, height: 100, borderRadius: radius.m },
  widePicture: { width: '100%', height: 'auto', aspectRatio: 1 },
  state: { position: 'absolute', top: space.s, left: space.s },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  below: { flexBasis: 'auto' },
  facts: { gap: space.xs },
  // So that the prices of neighbours stand side by side. On a small phone what is below them wraps, too.
  twoLines: { minHeight: 48 },
  foot: { marginTop: 'auto' },
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s },
});
