/*
 * Draws the shop page as customers would see it: a heading, a sideways row of recommended products
 * and a two-column grid with the others. It shows whatever list it is given and does not look at
 * isOnShelf, so the caller must leave out products that are off the shelf.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Amount } from '../../../components/figures/Amount';
import { Avatar } from '../../../components/lists/Avatar';
import { Grid } from '../../../components/lists/Grid';
import { radius, space } from '../../../components/tokens';
import type { WindowProduct } from './products';

export function ShopPreview({ products }: { products: WindowProduct[] }) {
  // Splits the list in two, so a product appears either in the row or in the grid, not in both.
  // Without recommendations, the row goes away together with its title.
  const recommended = products.filter(({ isRecommended }) => isRecommended);
  return (
    <View style={styles.page}>
      <View style={styles.shop}>
        <Avatar size={56} placeholder="xdianpu" />
        <View style={styles.fill}>
          <AppText kind="title">我的店铺</AppText>
          <AppText kind="small" color="textSoft">
            专注于优质商品的店铺
          </AppText>
        </View>
      </View>
      {recommended.length > 0 && (
        <>
          <Title text="推荐商品" />
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            style={styles.out}
            contentContainerStyle={styles.row}
          >
            {recommended.map((product) => (
              <View key={product.id} style={styles.cell}>
                <ProductPreview {...product} />
              </View>
            ))}
          </ScrollView>
        </>
      )}
      <Title text="全部商品" />
      <Grid columns={2}>
        {products
          .filter(({ isRecommended }) => !isRecommended)
          .map((product) => (
            <ProductPreview key={product.id} {...product} />
          ))}
      </Grid>
    </View>
  );
}

const Title = ({ text }: { text: string }) => (
  <AppText kind="title" accessibilityRole="header">
    {text}
  </AppText>
);

/**
 * Sets no width of its own: the picture fills whatever holds it, which is a cell of 140 in the row
 * and a column in the grid.
 */
const ProductPreview = ({ name, image, price, originalPrice }: WindowProduct) => (
  <View style={styles.goods}>
    <Picture isProduct uri={image} style={styles.picture} />
    <AppText kind="small" numberOfLines={2}>
      {name}
    </AppText>
    <Amount color="accentText" value={price} formerPrice={originalPrice} />
  </View>
);

/**
 * The padding inside the row equals the negative margin around it, so the first product still
 * lines up with the titles.
 */
const styles = StyleSheet.create({
  page: { gap: space.m },
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  fill: { flex: 1 },
  // Lets the row reach the edges of the card.
  out: { marginHorizontal: -space.l },
  row: { gap: space.m, paddingHorizontal: space.l },
  cell: { width: 140 },
  goods: { gap: space.xs },
  picture: { width: '100%', height: 120, borderRadius: radius.m },
});
