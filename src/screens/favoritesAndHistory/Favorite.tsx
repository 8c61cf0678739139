/*
 * Shows the saved favorites on the shared list page, opens them and removes one or the whole
 * loaded list. The selected kind is the key of the list and goes to the loader, so filtering is
 * part of loading. Both ways of removing follow one path: ask, run the removal while the ids are
 * marked, take out the ids reported as removed, and only then deal with a failure.
 */
import { useState } from 'react';

import { readNumber, readText } from '../../api/core/fields';
import { Amount } from '../../components/figures/Amount';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { formatDistanceKm, parseKilometres } from '../../services/shops/shopFormats';
import { loadFavorites, MAX_FAVORITES, removeFavorites, type FavoriteItem } from './favorites';
import { getVideoCardDetails, ItemCard } from './ItemCard';
import { ItemsPage, type ItemKind } from './ItemsPage';
import { openVideo } from './openVideo';
import { useItemList } from './useItemList';

/**
 * Videos have no entry because the question falls back to 视频.
 */
const KIND_NAMES: Record<string, string> = { product: '商品', shop: '店铺', post: '动态' };

/** Lists the shops, videos and products that the user has saved as favorites. */
export function Favorite() {
  const navigation = useAppNavigation();
  const [kind, setKind] = useState<ItemKind>('all');
  const list = useItemList(() => loadFavorites(kind), { key: kind, maxItems: MAX_FAVORITES, whenRefused: 'none' });
  const { busy, run } = useOneAtATime();

  const handleItemPress = (item: FavoriteItem) => {
    const { itemId: id, name, image, sales } = item;
    if (item.type === 'video') return openVideo(navigation, id, item);
    if (item.type === 'product') {
      const product = { id, name, price: item.price || 0, originPrice: item.originPrice, image, sold: sales };
      return navigation.navigate('ProductDetail', { product });
    }
    // Whatever is neither a video nor a product is opened as a shop. Posts don't get here, since
    // their cards have no onPress. The fallbacks replace only a missing or unreadable number, so a
    // rating of 0 stays 0 and doesn't become 4.8.
    const shop = {
      id,
      name,
      rating: readNumber(item.rating) ?? 4.8,
      distance: parseKilometres(item.distance),
      sales: readNumber(sales) ?? 0,
      image,
      isGold: true,
    };
    navigation.navigate('ShopSimpleDetail', { shop });
  };

  const handleRemoveFavorite = ({ id, type, name }: FavoriteItem) =>
    run(id, async (dialogOrigin) => {
      // The item's name goes along with the origin to both the question and the error message.
      const origin = { ...dialogOrigin, actionName: `「${name}」` };
      const question = `确定要取消收藏这个${KIND_NAMES[type] ?? '视频'}吗？`;
      if (!(await showConfirm(origin, '确认取消收藏', question, { yes: '删除', no: '取消', isDestructive: true })))
        return;
      const { removed, failure } = await list.runWhileRemoving([id], () => removeFavorites([id]));
      list.removeItems(removed);
      if (failure) showAlert(origin, '错误', failure.message || '取消收藏失败');
    });

  const handleClearFavorites = () =>
    run(async (origin) => {
      if (
        !(await showConfirm(origin, '确认清空', '确定要清空全部收藏吗？', {
          yes: '清空',
          no: '取消',
          isDestructive: true,
        }))
      )
        return;
      // Clearing works by id, so it reaches only what the list has loaded. That is why a full list
      // is loaded again at the end.
      const ids = list.items.map(({ id }) => id);
      const { removed, failure } = await list.runWhileRemoving(ids, () => removeFavorites(ids));
      // This comes before the check for a failure because a removal can succeed in part. If ids 1
      // and 2 are removed and 3 fails, the first two rows disappear, the third stays and the error
      // is shown.
      list.removeItems(removed);
      if (failure) showAlert({ ...origin, actionName: '清空收藏' }, '错误', '清空收藏失败，请稍后重试');
      // Load the list again if some favorites couldn't be removed, or if the server may have more than this list can
      // contain.
      if (failure || ids.length >= MAX_FAVORITES) list.startOver();
    });

  return (
    <ItemsPage
      title="收藏"
      kind={kind}
      onKindChange={setKind}
      list={list}
      busy={busy}
      empty={{ title: '暂无收藏', hint: '收藏你喜欢的商品或店铺吧', itemName: '收藏' }}
      onClear={list.items.length > 0 ? handleClearFavorites : undefined}
      renderItem={(item) => (
        <ItemCard
          name={item.name}
          image={item.image}
          isVideo={item.type === 'video'}
          tag={readText(item.tag)}
          price={renderPrice(item)}
          {...renderMeta(item)}
          onPress={item.type === 'post' ? undefined : () => handleItemPress(item)}
          onRemove={() => void handleRemoveFavorite(item)}
        />
      )}
    />
  );
}

/**
 * The test is for null, so a product that costs 0 still shows its price.
 */
function renderPrice({ type, price, originPrice }: FavoriteItem) {
  if (type !== 'product' || readNumber(price) === null) return null;
  return <Amount value={price} formerPrice={originPrice} color="accentText" />;
}

/**
 * Builds the lines below the name for each type. Empty values are passed on as they are, because
 * ItemCard hides them. Posts share the layout of videos but have their duration taken out.
 */
function renderMeta(item: FavoriteItem) {
  const sales = readText(item.sales);
  switch (item.type) {
    case 'post':
    case 'video':
      return {
        subtitle: readText(item.author) || '未知用户',
        details: getVideoCardDetails({ ...item, duration: item.type === 'video' ? item.duration : undefined }),
      };
    // If the sales are empty, the value stays empty, so no bare 已售 (sold) without a number
    // appears.
    case 'product':
      return { subtitle: readText(item.shopName), details: [{ value: sales && `已售${sales}` }] };
    // A distance of 0 counts as unknown and is hidden. Number() also turns an empty string and
    // null into 0, so these are hidden too.
    default:
      return {
        subtitle: sales && `月售${sales}`,
        details: [{ value: Number(item.distance) === 0 ? '' : formatDistanceKm(item.distance) }],
      };
  }
}
