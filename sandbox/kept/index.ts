/*
 * Stores the items that people marked in memory, in a map that lives as long as the closure of
 * `endpoints`. The handlers are wrapped in `signedIn` and share this map: they read a list through
 * `of`, and replace it as a whole when something is added or removed.
 */
import type { FavoriteRecord } from '../../src/api/account/favorites';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, page, refuse } from '../core/replies';
import { cityNamed } from '../location/divisions';
import { pictureOf } from '../pictures/urls';
import { shopsOf } from '../shops/shopList';

/** What people marked, newest first. */
export function endpoints(platform: Platform): void {
  // The key is the `Person` object itself, so each request has to bring the same object to find
  // its list.
  const kept = new Map<Person, FavoriteRecord[]>([[platform.people.withUuid('person-lin')!, marksFromBefore()]]);
  // Counts for all people together, from 1. The marks from before begin at 9001, so the two ranges
  // stay apart for the first 9000 additions.
  let lastId = 0;
  const of = (person: Person) => kept.get(person) ?? [];

  platform.on<'getFavorites'>(
    'GET /user/favorites',
    signedIn(({ person, query }) => {
      const fits = ({ item_type }: FavoriteRecord) => query.item_type === 'all' || item_type === query.item_type;
      return ok(page(of(person).filter(fits), query));
    }),
  );

  platform.on<'addFavorite'>(
    'POST /user/favorites',
    signedIn(({ person, body }) => {
      // `id` comes after the body, so an `id` in the body can't replace it.
      const record: FavoriteRecord = { ...body, id: (lastId += 1) };
      kept.set(person, [record, ...of(person)]);
      return done('收藏成功', record);
    }),
  );

  platform.on<'deleteFavorite'>(
    'DELETE /user/favorites/:id',
    signedIn(({ person, params }) => {
      // Ids are numbers but the path holds text, so they are compared as text. Only the person's
      // own list is searched, so an id from another list is refused below.
      const left = of(person).filter(({ id }) => String(id) !== params.id);
      if (left.length === of(person).length) return refuse('收藏不存在或已取消');
      kept.set(person, left);
      return done('已取消收藏');
    }),
  );
}

/** One of each kind, from an older app that marked goods and posts, too. */
function marksFromBefore(): FavoriteRecord[] {
  const shops = shopsOf(cityNamed('贵阳')!);
  const shop = (name: string): Omit<FavoriteRecord, 'id'> => {
    const { id, row } = shops.find((each) => each.row.name === name)!;
    return {
      item_id: id,
      item_type: 'shop',
      item_name: name,
      item_image: row.image ?? '',
      item_data: {
        sales: Number(row.sales),
        rating: Number(row.rating),
        distance: '1.2',
        tag: row.isGold ? '金牌' : '',
      },
    };
  };
  const marks: Omit<FavoriteRecord, 'id'>[] = [
    shop('慢时光咖啡'),
    {
      item_id: 'v1001',
      item_type: 'video',
      item_name: '贵阳一下雨，就该围着一口火锅！山城记忆，鸳鸯锅底',
      item_image: pictureOf('hotpot', 'film'),
      item_data: { author: '阿哲探店', likes: 2948, comments: 126, duration: '0:04', video_url: '/videos/hotpot.mp4' },
    },
    {
      item_id: 503,
      item_type: 'product',
      item_name: '当季混合花束',
      item_image: pictureOf('flowers', 2),
      item_data: { price: 99, originPrice: 128, sales: 512, shopName: '一束花艺' },
    },
    shop('老黔贵酸汤鱼馆'),
    { item_id: 77, item_type: 'post', item_name: '六点排队的肠旺面，值不值', item_image: pictureOf('noodles', 9) },
    shop('映月小笼包'),
  ];
  // The six marks get 9001 to 9006 from top to bottom. The place in the list tells their age, not
  // the id.
  return marks.map((mark, index) => ({ ...mark, id: 9001 + index }));
}
