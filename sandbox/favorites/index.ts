/*
 * Keeps favorites in memory and lets a signed-in user list, add and remove their own. The three
 * handlers share one map from user to records, newest first, and store a new array on a change
 * instead of editing the old one. One user starts with demo records. These are built while the
 * endpoints are being added, so the shops and videos they refer to must exist by then.
 */
import type { FavoriteRecord } from '../../src/api/account/favorites';
import { wgs84ToGcj02 } from '../../src/services/location/coordinates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../core/replies';
import type { User } from '../core/users';
import { findCityByName } from '../location/divisions';
import { pictureUrl } from '../pictures/urls';
import { distanceInKilometres, getShops } from '../shops/shopList';
import { PostedVideos } from '../videos/PostedVideos';

/** The position at which journeys and screenshots open the app. The home page measures distances from there. */
const DEMO_POSITION = wgs84ToGcj02(26.6505, 106.6262);

/** Adds the endpoints for a user's favorites. */
export function addEndpoints(server: LocalServer): void {
  // Keys are compared by object identity, so a list is found only through the same `User` object
  // it was stored under.
  const favorites = new Map<User, FavoriteRecord[]>([
    [server.users.findByUuid('person-lin')!, createDemoFavorites(server)],
  ]);
  // Added records get ids from 1 upwards, while the demo records start at 9001.
  let lastId = 0;
  const favoritesOf = (user: User) => favorites.get(user) ?? [];

  server.addEndpoint<'getFavorites'>(
    'GET /user/favorites',
    requireSignIn(({ user, query }) => {
      const fits = ({ item_type }: FavoriteRecord) => query.item_type === 'all' || item_type === query.item_type;
      return ok(paginate(favoritesOf(user).filter(fits), query));
    }),
  );

  server.addEndpoint<'addFavorite'>(
    'POST /user/favorites',
    requireSignIn(({ user, body }) => {
      // `id` comes after the spread, so an id sent in the body is overwritten.
      const record: FavoriteRecord = { ...body, id: (lastId += 1) };
      favorites.set(user, [record, ...favoritesOf(user)]);
      return okWithMessage('收藏成功', record);
    }),
  );

  server.addEndpoint<'deleteFavorite'>(
    'DELETE /user/favorites/:id',
    requireSignIn(({ user, params }) => {
      // The path parameter is text, so '9001' has to match the numeric id 9001.
      const left = favoritesOf(user).filter(({ id }) => String(id) !== params.id);
      // An equal length means that no record had this id, so the stored list stays as it is.
      if (left.length === favoritesOf(user).length) return refuse('收藏不存在或已取消');
      favorites.set(user, left);
      return okWithMessage('已取消收藏');
    }),
  );
}

/** Creates favorites of every type. The app can only add shops and videos. */
function createDemoFavorites(server: LocalServer): FavoriteRecord[] {
  const shops = getShops(findCityByName('贵阳')!);
  const shop = (name: string): Omit<FavoriteRecord, 'id'> => {
    // The name must match exactly. For an unknown name the next line throws, which stops the
    // setup.
    const found = shops.find((each) => each.row.name === name)!;
    const { id, row } = found;
    return {
      item_id: id,
      item_type: 'shop',
      item_name: name,
      item_image: row.image ?? '',
      item_data: {
        sales: Number(row.sales),
        rating: Number(row.rating),
        distance: String(distanceInKilometres(DEMO_POSITION, found)),
        tag: row.isGold ? '金牌' : '',
      },
    };
  };
  // An old video: the newer ones with this title are in the feed, where tests add them to the favorites.
  const video = server.getState(PostedVideos).all.find(({ title }) => title.startsWith('贵阳一下雨'))!;
  const favorites: Omit<FavoriteRecord, 'id'>[] = [
    shop('慢时光咖啡'),
    {
      item_id: video.id,
      item_type: 'video',
      item_name: video.title,
      item_image: video.cover,
      item_data: { author: '阿哲探店', likes: video.likes, comments: 126, duration: '0:04', video_url: video.videoUrl },
    },
    {
      item_id: 503,
      item_type: 'product',
      item_name: '当季混合花束',
      item_image: pictureUrl('flowers', 2),
      item_data: { price: 99, originPrice: 128, sales: 512, shopName: '一束花艺' },
    },
    shop('老黔贵酸汤鱼馆'),
    { item_id: 77, item_type: 'post', item_name: '六点排队的肠旺面，值不值', item_image: pictureUrl('noodles', 9) },
    shop('映月小笼包'),
  ];
  // Ids follow the order above: the first shop gets 9001 and the last of the six records 9006.
  return favorites.map((favorite, index) => ({ ...favorite, id: 9001 + index }));
}
