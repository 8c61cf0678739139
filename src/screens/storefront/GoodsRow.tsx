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
  /** Below another one. */
  lined: boolean;
  onPress: () => void;
  /** Left out where nothing can be bought. */
  onAdd?: () => void;
}

export function GoodsRow({ product, lined, onPress, onAdd }: Props) {
  const { name, image, price, originPrice, points, sold } = product;
  return (
    <View style={lined && styles.lined}>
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
      {onAdd && <AddButton label={`加入购物车：${name}`} size={ADD} style={styles.add} onPress={onAdd} />}
    </View>
  );
}

const PICTURE = 80;
const ADD = 32;

const styles = StyleSheet.create({
  lined: { borderTopWidth: 1, borderTopColor: colors.line },
  row: { minHeight: 104, flexDirection: 'row', flexWrap: 'wrap', gap: space.m, paddingVertical: space.m },
  picture: { width: PICTURE, height: PICTURE, borderRadius: radius.m },
  words: { ...TEXT_BESIDE_IMAGE, flexBasis: 96, gap: space.xs },
  name: { lineHeight: typography.small.lineHeight },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s, rowGap: space.xs },
  // Leaves the corner to the button.
  price: {
    minHeight: ADD,
    justifyContent: 'center',
    marginTop: 'auto',
    paddingRight: ADD + space.xs,
  },
  add: { position: 'absolute', right: 0, bottom: space.m + space.xxs },
});
