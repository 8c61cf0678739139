import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Amount } from '../../components/figures/Amount';
import { Sheet } from '../../components/layers/Sheet';
import { radius, space } from '../../components/tokens';
import { priceOf } from './cart';
import type { StorefrontProduct, StorefrontSpec } from './products';
import { SpecTile } from './SpecTile';

interface Props {
  /** Nothing is being chosen without one. */
  product?: StorefrontProduct;
  spec?: StorefrontSpec;
  onChoose: (spec: StorefrontSpec) => void;
  onConfirm: () => void;
  onClose: () => void;
}

/** In which form, before it goes into the cart. */
export const SpecSheet = ({ product, spec, onChoose, onConfirm, onClose }: Props) => (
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
            <Amount value={priceOf(product, spec)} size="m" color="accentText" />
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
              price={priceOf(product, each)}
              selected={each.name === spec?.name}
              onPress={() => onChoose(each)}
            />
          ))}
        </View>
      </>
    )}
  </Sheet>
);

const PICTURE = 80;

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.l, paddingTop: space.l },
  picture: { width: PICTURE, height: PICTURE, borderRadius: radius.m },
  words: { flex: 1, minHeight: PICTURE, justifyContent: 'space-between' },
  close: { marginTop: -space.m, marginRight: -space.m },
  title: { marginTop: space.l },
  specs: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
