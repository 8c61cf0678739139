/*
 * Draws the shop's picture, name, rating, address and category above the switch that opens and
 * closes it. The shop's data and the switch state come from the parent, while the category name is
 * looked up here, because the account holds only its id. Until the open state is known, the switch
 * row has a neutral label, so the shop isn't called closed too early. Missing ratings and review
 * counts are shown as 0, and a missing address or category leaves no gap.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { readNumber, readRows } from '../../api/core/fields';
import { getShopCategories, type ShopCategory } from '../../api/mall/categories';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Tag } from '../../components/controls/Badge';
import { SwitchRow } from '../../components/controls/SwitchRow';
import { Icon } from '../../components/icons/Icon';
import { LoadableText } from '../../components/page/LoadableText';
import { colors, radius, space, TEXT_BESIDE_IMAGE } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { formatDecimals } from '../../services/formats/money';
import type { useShopOpenSwitch } from './useShopOpenSwitch';

interface Props {
  shop: MerchantAccount;
  openStatus: ReturnType<typeof useShopOpenSwitch>;
}

/** The shop as customers see it, with a switch to open and close it. */
export const OwnShopCard = ({ shop, openStatus: { isOpen, setOpen } }: Props) => (
  <Card unpadded style={styles.card}>
    <View style={styles.shop}>
      <Picture uri={shop.store_avatar} placeholder="xdianpu" style={styles.picture} />
      <View style={styles.words}>
        <AppText kind="heading" numberOfLines={2}>
          {shop.store_name || '我的店铺'}
        </AppText>
        <View style={styles.rating}>
          <Icon name="xpingfenshoucang-" size={16} color="star" filled />
          <NumberText size="xs" style={styles.figure}>
            {formatDecimals(readNumber(shop.level_rating) ?? 0, 1)}
          </NumberText>
          <AppText kind="small" color="textSoft" style={styles.shrinks}>
            | 累计评价{' '}
            <AppText kind="small" strong>
              {readNumber(shop.comment_total) ?? 0}
            </AppText>
          </AppText>
        </View>
        {shop.store_address && (
          <AppText kind="small" color="textSoft" numberOfLines={2}>
            {shop.store_address}
          </AppText>
        )}
      </View>
    </View>
    {Boolean(shop.store_category_id) && <Category id={shop.store_category_id!} />}
    <View style={styles.line} />
    <SwitchRow
      label={isOpen === undefined ? '营业状态' : isOpen ? '营业中' : '休息中'}
      statusColor={isOpen ? 'success' : 'off'}
      on={isOpen}
      onChange={setOpen}
    />
  </Card>
);

/** The shop's category. Draws nothing if it can't be loaded. */
function Category({ id }: { id: number }) {
  const { data, isLoading } = useScreenData(getShopCategories, { loadWhenSignedOut: true });
  // Searches again on each render, so the name appears as soon as the categories have loaded.
  const name = findCategoryName(id, readRows(data));
  // Covers both a failed request and an id that isn't in the list. While loading, the code goes on
  // to the placeholder instead, which keeps the space for the tag.
  if (!isLoading && !name) return null;
  return (
    <View style={styles.category}>
      {name ? (
        <Tag tone="gold" label={name} />
      ) : (
        <LoadableText kind="caption" style={styles.loadingCategory}>
          {undefined}
        </LoadableText>
      )}
    </View>
  );
}

/**
 * Searches the category tree depth first and returns the first name found. For example, with
 * wanted 12 and a top category 1 that has a child 12, 1 doesn't match, so the search goes into its
 * children, finds 12 there and returns its name without looking at the categories after 1.
 */
const findCategoryName = (wanted: number, categories: ShopCategory[]): string | undefined => {
  for (const { id, cate_name, children } of categories) {
    // Compares the ids as strings, so that 12 also matches "12" if the server sends one of them as
    // text.
    const name = String(id) === String(wanted) ? cate_name : findCategoryName(wanted, readRows(children));
    // A branch without a match gives undefined, and so does a matching category without a name; in
    // both cases the loop moves on to the next sibling.
    if (name !== undefined) return name;
  }
  // Also ends the recursion: a category without children gives no rows to loop over.
  return undefined;
};

/**
 * Used for both width and height, which keeps the picture square.
 */
const PICTURE_SIZE = 84;

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  shop: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.l, padding: space.l },
  picture: { width: PICTURE_SIZE, height: PICTURE_SIZE, borderRadius: radius.m },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xxs },
  rating: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  figure: { fontSize: 14, lineHeight: 20 },
  shrinks: { flexShrink: 1 },
  // Makes the placeholder as high as the tag that replaces it after loading.
  loadingCategory: { paddingVertical: 2 },
  category: { paddingHorizontal: space.l, paddingBottom: space.m },
  line: { height: 1, marginHorizontal: space.l, backgroundColor: colors.line },
});
