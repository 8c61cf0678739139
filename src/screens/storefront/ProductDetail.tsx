/*
 * Shows a product that arrives through the navigation parameters: gallery, price, name, sales,
 * chosen options and the detail images. The raw record first goes through `parseProduct`, so the
 * markup below can rely on numbers and a list of images. The page owns the selection and hands it
 * to `SampleOptionsSheet`, which reports changes through `onChange`; the options row then shows
 * the chosen size. The images serve twice, in the gallery at the top and in full width order
 * below.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readNumber, readText, readTexts } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { GalleryHeader } from '../../components/figures/GalleryHeader';
import { Icon } from '../../components/icons/Icon';
import { ListRow } from '../../components/lists/ListRow';
import { Screen } from '../../components/page/Screen';
import { colors, radius, space } from '../../components/tokens';
import type { ProductSummary } from '../../services/navigation/routeRecords';
import { useParams } from '../../services/navigation/useParams';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';
import { SampleOptionsSheet, type ProductSelection } from './SampleOptionsSheet';

/** Page of one product. The user can't order it yet: the buttons only open the sheet with its options. */
export function ProductDetail() {
  // The sample only steps in if the parameters have no product at all. A product with missing
  // fields isn't filled up from it: its missing numbers become 0. If `images` is an array, it is
  // used even when empty; otherwise the single `image` becomes a list of one.
  const product = parseProduct(useParams('ProductDetail').product ?? SAMPLE_PRODUCT);
  // Kept here and not in the sheet, so that the choice outlasts closing the sheet and the options
  // row can show it. There is no `size` at first, so that row reads 请选择规格 in a fainter colour
  // until one is chosen.
  const [selection, setSelection] = useState<ProductSelection>({ quantity: 1 });
  const [isSheetOpen, setSheetOpen] = useState(false);
  // Shared by both order buttons and the options row. The sheet isn't told which of them opened
  // it.
  const openSheet = () => setSheetOpen(true);

  return (
    <Screen
      unpadded
      title="商品详情"
      background="card"
      footer={
        <View style={styles.actions}>
          <Touchable accessibilityLabel="购物车" style={styles.cart}>
            <Icon name="xgouwuche" size={24} color="ink" />
            <AppText kind="caption" color="textSoft">
              购物车
            </AppText>
          </Touchable>
          <Button label="加入购物车" widthInLetters={5} kind="outline" onPress={openSheet} />
          <Button label="立即购买" widthInLetters={5} onPress={openSheet} />
        </View>
      }
    >
      <GalleryHeader
        hasLightButtons
        images={product.images}
        isProduct
        actions={HEADER_ACTIONS}
        overlap={IMAGE_OVERLAP}
      />
      <View style={styles.sheet}>
        <View style={[styles.line, styles.ends]}>
          <Amount value={product.price} formerPrice={product.originPrice} size="l" color="accentText" />
          <View style={styles.points}>
            <Icon name="xqianbao" size={18} color="onGold" />
            <AppText kind="small" color="onGold">
              返{' '}
              <NumberText size="xs" color="onGold">
                {product.points}
              </NumberText>{' '}
              积分
            </AppText>
          </View>
        </View>
        <AppText kind="heading" accessibilityRole="header" style={styles.name}>
          {product.name}
        </AppText>
        <View style={[styles.line, styles.ends]}>
          <AppText kind="small" color="textSoft">
            已售 {product.sold}
          </AppText>
          <AppText kind="small" color="textSoft">
            库存充足
          </AppText>
        </View>
      </View>
      <View style={styles.spec}>
        <ListRow
          label="选择规格"
          value={selection.size ?? '请选择规格'}
          valueColor={selection.size ? 'text' : 'textFaint'}
          onPress={openSheet}
        />
      </View>
      {product.images.length > 0 && (
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          商品详情
        </AppText>
      )}
      {product.images.map((uri, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the same image may occur twice
        <Picture key={index} uri={uri} style={styles.detail} />
      ))}
      <SampleOptionsSheet
        visible={isSheetOpen}
        price={product.price}
        selection={selection}
        onChange={setSelection}
        onClose={() => setSheetOpen(false)}
      />
    </Screen>
  );
}

/** Links and banners also open this page, so any value may be missing. */
const parseProduct = ({ name, price, originPrice, image, images, sold, points }: ProductSummary) => ({
  name: readText(name),
  price: readNumber(price) ?? 0,
  originPrice: readNumber(originPrice) ?? 0,
  images: readTexts(Array.isArray(images) ? images : [image]),
  sold: readNumber(sold) ?? 0,
  points: readNumber(points) ?? 0,
});

/**
 * Passes through `parseProduct` like any other product. `map` also hands the index and the array
 * to `getPlaceholderImageUrl`, so that function must keep ignoring further arguments, or the
 * pictures for 4, 5 and 6 would change.
 */
const SAMPLE_PRODUCT: ProductSummary = {
  name: '脐橙 5斤装',
  images: [4, 5, 6].map(getPlaceholderImageUrl),
  price: 49.9,
  originPrice: 69.9,
  sold: 862,
  points: 49,
};

/**
 * `as const` keeps the icon names as literal types; without it they would widen to `string`. It
 * also makes the list readonly.
 */
const HEADER_ACTIONS = [
  { icon: 'xtuiguangzhuanqian', label: '分享' },
  { icon: 'xgengduo', label: '更多' },
] as const;

/** How far the content covers the lower edge of the photo. */
const IMAGE_OVERLAP = 20;

/**
 * `sheet` moves up by `IMAGE_OVERLAP`, the same value that `GalleryHeader` receives, so its
 * rounded corners lie over the photo. Change the constant and not just one of the two places.
 * `ends` follows `line` where both are used: it pushes the two items apart, and lets the second
 * one wrap below the first if a long price leaves too little room. The borders of `spec` have the
 * page's background colour and act as bands between the sections. Each `detail` image is 300 high,
 * whatever its proportions.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  cart: { width: 60, minHeight: 52, alignItems: 'center', justifyContent: 'center', marginLeft: -space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  ends: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.m },
  sheet: {
    marginTop: -IMAGE_OVERLAP,
    padding: space.l,
    paddingBottom: space.m,
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: colors.card,
  },
  points: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.ticket,
  },
  name: { marginTop: space.xs },
  spec: { borderTopWidth: space.s, borderBottomWidth: space.s, borderColor: colors.background },
  title: { paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.m },
  detail: { height: 300 },
});
