/*
 * Draws one shop as a card: its logo and facts on top, and a row below that scrolls sideways with
 * a red packet and the dishes. The card has no state and gets its content from the shop and one
 * callback, which the upper part, the packet and the dishes share. The small buttons lie on top of
 * these areas as siblings and not inside them, so a press on one doesn't also open the shop.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { AddButton } from '../../components/controls/AddButton';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { colors, radius, space } from '../../components/tokens';
import { DishName } from './DishName';
import { HorizontalScroll } from './HorizontalScroll';
import type { TakeoutShop } from './takeoutSamples';

/**
 * Limits the coupon row to the first entries: of five coupons the first three are shown, and of
 * two both. The order in the data therefore decides which ones are visible.
 */
const MAX_COUPONS = 3;

/**
 * Shows a shop with a coupon and some of its dishes. A press opens the shop, except on the small buttons, which have no
 * function yet.
 */
export function TakeoutShopCard({ shop, onOpen }: { shop: TakeoutShop; onOpen: () => void }) {
  // Tags and coupons are their own React keys and a dish uses its name, so none of them may occur
  // twice in its list. The three facts always differ because each starts with another word. The
  // amounts in the packet appear both as visible text and in its label for screen readers, so a
  // change has to be made in both places. The label of the button on the packet includes the
  // shop's name, since the same button occurs on each card.
  return (
    <Card style={styles.card}>
      <Touchable pressEffect="shrink" style={styles.shop} onPress={onOpen}>
        <View>
          <Picture uri={shop.logo} shopName={shop.name} style={styles.logo} />
          {shop.isBrand && (
            <View style={styles.brand}>
              <AppText kind="caption" color="gold">
                品牌
              </AppText>
            </View>
          )}
        </View>
        <View style={styles.words}>
          <AppText kind="title" numberOfLines={1}>
            {shop.name}
          </AppText>
          <AppText kind="small" color="textSoft" numberOfLines={1}>
            {shop.deliveryType} {shop.time} {shop.distance}
          </AppText>
          <View style={styles.facts}>
            {[`月售${shop.sales}`, `起送¥${shop.minOrder}`, `配送${shop.deliveryFee}`].map((fact) => (
              <AppText key={fact} kind="small" color="textSoft">
                {fact}
              </AppText>
            ))}
            <AppText kind="small" strong>
              {shop.rating}分
            </AppText>
          </View>
          <View style={styles.tags}>
            {shop.tags.map((tag) => (
              <Tag key={tag} label={tag} />
            ))}
          </View>
          <View style={styles.tags}>
            {shop.coupons.slice(0, MAX_COUPONS).map((coupon) => (
              <AppText key={coupon} kind="caption" color="danger" style={styles.coupon}>
                {coupon}
              </AppText>
            ))}
          </View>
        </View>
      </Touchable>
      <HorizontalScroll>
        <View>
          <Touchable
            accessibilityLabel={`${shop.name}，爆红包，7 元涨到 11.5 元，无门槛`}
            pressEffect="shrink"
            style={styles.packet}
            onPress={onOpen}
          >
            <AppText kind="small" strong>
              爆红包
            </AppText>
            <NumberText color="danger">¥7 ↗ 11.5</NumberText>
            <AppText kind="caption" color="textSoft">
              无门槛
            </AppText>
          </Touchable>
          <Touchable accessibilityLabel="去使用" labelSuffix={`${shop.name}的红包`} visibleSize={32} style={styles.use}>
            <AppText kind="small" strong color="onAccent">
              {'去使用>'}
            </AppText>
          </Touchable>
        </View>
        {shop.products.map(({ name, image, price, originPrice }) => (
          <View key={name}>
            <Touchable pressEffect="shrink" style={styles.dish} onPress={onOpen}>
              <Picture uri={image} isProduct style={styles.picture} />
              <DishName>{name}</DishName>
              <View style={styles.price}>
                <Amount value={price} formerPrice={originPrice} size="xs" decimals="shortest" color="accentText" />
              </View>
            </Touchable>
            <AddButton label={`加入${name}`} size={ADD_BUTTON_SIZE} style={styles.add} />
          </View>
        ))}
      </HorizontalScroll>
    </Card>
  );
}

/**
 * Shared by the packet and the dishes, so that the tiles in the row are equally wide.
 */
const TILE_WIDTH = 104;
/**
 * Used for the button and for the padding to the right of the price. The two have to match,
 * because the button lies over that corner and would otherwise cover the end of a long price.
 */
const ADD_BUTTON_SIZE = 24;

/**
 * The packet grows to the height of its wrapper, which the row stretches to the tallest tile, so
 * its background is as high as a dish. The button on it is positioned from the bottom and takes no
 * space in the layout. The price has a minimum height of 28, more than the 24 of the button beside
 * it.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, overflow: 'hidden' },
  shop: { flexDirection: 'row', gap: space.m },
  logo: { width: 56, height: 56, borderRadius: radius.m },
  brand: {
    position: 'absolute',
    top: -space.xs,
    left: -space.xs,
    paddingVertical: space.xxs,
    paddingHorizontal: 6,
    borderRadius: 6,
    backgroundColor: colors.ink,
  },
  words: { flex: 1, gap: space.xs },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  coupon: {
    paddingVertical: 1,
    paddingHorizontal: 5,
    borderWidth: 1,
    borderColor: colors.dangerPressed,
    borderRadius: 6,
  },
  packet: {
    width: TILE_WIDTH,
    flexGrow: 1,
    alignItems: 'center',
    gap: space.xxs,
    paddingTop: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.ticket,
  },
  use: {
    position: 'absolute',
    left: space.s,
    right: space.s,
    bottom: space.s,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.danger,
  },
  dish: { width: TILE_WIDTH, gap: space.xs },
  picture: { height: 80, borderRadius: radius.m },
  price: { minHeight: 28, justifyContent: 'center', paddingRight: ADD_BUTTON_SIZE },
  add: { position: 'absolute', right: 0, bottom: space.xxs },
});
