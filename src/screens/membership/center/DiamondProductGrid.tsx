/*
 * Lays the products out as cards in two columns, and a tap on a card opens the exchange screen
 * with the product's uuid. Each product is presented twice from the same fields: as a visible
 * card, and as one text for screen readers. Both must treat missing prices and the "起" for several
 * specs alike, so a change to one usually concerns the other.
 */
import { StyleSheet, View } from 'react-native';

import type { DiamondProduct } from '../../../api/account/rewards';
import { readFlag, readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { Grid } from '../../../components/lists/Grid';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Shows the products that the user can get for diamonds (loyalty points). */
export function DiamondProductGrid({ products }: { products: DiamondProduct[] }) {
  // Has to stay above the early return, because React needs the same hooks in each render, whether
  // or not there are products.
  const navigation = useAppNavigation();
  if (products.length === 0) return <EmptyState drawingWidth={180} title="暂无可兑换商品" />;
  return (
    <>
      <AppText kind="title" accessibilityRole="header">
        钻石兑换
      </AppText>
      <Grid columns={2}>
        {products.map((product) => (
          <Touchable
            key={product.uuid}
            accessibilityLabel={getSpokenText(product)}
            pressEffect="shrink"
            style={styles.product}
            onPress={() => navigation.navigate('DiamondExchange', { productUuid: product.uuid })}
          >
            <ProductCard product={product} />
          </Touchable>
        ))}
      </Grid>
    </>
  );
}

/**
 * Screen readers get this one text for the whole card. A product "杯子" with several specs, a price
 * of 500 and an original price of 39 gives "杯子，500 钻石起，原价 39 元". The filter drops an empty name
 * and an unreadable original price, so no stray commas remain.
 */
const getSpokenText = ({ name, diamond_price, has_multiple_specs, original_price }: DiamondProduct) =>
  [
    readText(name),
    `${readNumber(diamond_price) ?? '—'} 钻石${readFlag(has_multiple_specs) ? '起' : ''}`,
    readNumber(original_price) !== null && `原价 ${original_price} 元`,
  ]
    .filter(Boolean)
    .join('，');

/**
 * The optional parts compare with '' and null explicitly. A bare `&&` on a number could leave a 0
 * directly inside the view, and React Native allows text only inside a text component.
 */
const ProductCard = ({ product }: { product: DiamondProduct }) => (
  <Card unpadded style={styles.card}>
    <Picture isProduct uri={product.image_url} style={styles.picture} />
    <View style={styles.words}>
      <AppText strong numberOfLines={2}>
        {readText(product.name)}
      </AppText>
      {readText(product.description) !== '' && (
        <AppText kind="caption" color="textSoft" numberOfLines={1}>
          {product.description}
        </AppText>
      )}
      <View style={styles.price}>
        <Icon name="xzuanshi" size={18} color="accentText" strokeWidth={2} />
        <NumberText color="accentText">{readNumber(product.diamond_price) ?? '—'}</NumberText>
        {readFlag(product.has_multiple_specs) && (
          <AppText kind="small" color="accentText">
            起
          </AppText>
        )}
        {readNumber(product.original_price) !== null && (
          <AppText kind="small" color="textFaint" style={styles.former}>
            ¥{product.original_price}
          </AppText>
        )}
      </View>
    </View>
  </Card>
);

/**
 * The card can fill its touchable only if the touchable itself grows, so both have `flexGrow`.
 */
const styles = StyleSheet.create({
  product: { flexGrow: 1 },
  card: { flexGrow: 1, overflow: 'hidden' },
  picture: { width: '100%', height: 132 },
  words: { gap: space.xxs, padding: space.m },
  price: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.xs, marginTop: space.xs },
  former: { marginLeft: space.xs, textDecorationLine: 'line-through' },
});
