import type { ShopRow, ShopSubcategory } from '../../../src/api/base/shops';
import type { Platform } from '../../core/Platform';
import { notFound, ok } from '../../core/replies';
import { cities, cityAt, cityNamed, type City } from '../../location/divisions';
import { ShopChanges } from '../../shop/ShopChanges';
import { ShopChoices } from '../../shop/ShopChoices';
import { categories, subcategoryId } from '../categories';
import { kilometresBetween, shopOwnedBy, shopsOf, shopWithId, type Shop } from '../shopList';

/** Finding shops and looking at them. */
export function shops(platform: Platform): void {
  const choices = platform.of(ShopChoices);
  const changes = platform.of(ShopChanges);
  const isOpen = ({ detail }: Shop) => choices.of(detail.owner_uuid).is_open !== false;
  const openShops = (city: City) =>
    shopsOf(city)
      .map((shop) => changes.present(shop))
      .filter(isOpen);

  platform.on<'getShopSubcategories'>('GET /api/public/shop-subcategories', ({ query }) => {
    const category = categories.find(({ id }) => String(id) === query.shop_category_id);
    return ok(
      (category?.subcategories ?? []).map((label): ShopSubcategory => ({
        id: subcategoryId(category!.id, label),
        label,
      })),
    );
  });

  platform.on<'getNearbyShops'>('GET /api/public/shops/nearby', ({ query }) => ok(find(query, openShops)));

  platform.on<'searchShops'>('GET /api/public/shops/search', ({ query }) =>
    ok(
      find({ ...query, areaId: '', limit: '1000' }, openShops, true)
        .filter(({ name, address }) => `${name}${address}`.includes(query.keyword ?? ''))
        .slice(0, Number(query.limit)),
    ),
  );

  platform.on<'getMerchantInfoByOwnerUuids'>('GET /api/public/shops/merchant-info-by-owner-uuids', ({ query }) => {
    const found = (query.uuids ?? '')
      .split(',')
      .flatMap((uuid) => shopOwnedBy(uuid) ?? [])
      .map((shop) => changes.present(shop));
    return ok(
      Object.fromEntries(
        found.map(({ row, detail }) => [
          detail.owner_uuid,
          { store_name: row.name, store_avatar: row.image, store_home_image: row.image },
        ]),
      ),
    );
  });

  platform.on<'getShopDetail'>('GET /api/public/shops/:id', ({ params }) => {
    const shop = shopWithId(params.id ?? '');
    return shop ? ok(changes.present(shop).detail) : notFound('店铺不存在');
  });
}

/** Shops by distance from the point, in its city, narrowed as far as the query says. */
function find(query: Record<string, string>, shopsIn: (city: City) => Shop[], withRegion = false): ShopRow[] {
  const here = { latitude: Number(query.latitude), longitude: Number(query.longitude) };
  const city = cities.find(({ id }) => String(id) === query.cityId) ?? cityAt(here) ?? cityNamed('贵阳')!;
  const fits = (shop: Shop) =>
    (!query.areaId || String(shop.area.id) === query.areaId) &&
    (!query.plateKey || String(shop.row.primary_category_id) === query.plateKey);
  return shopsIn(city)
    .filter(fits)
    .map((shop) => ({
      ...shop.row,
      distance_km: kilometresBetween(here, shop),
      ...(withRegion && { city_name: city.name, area_name: shop.area.name }),
    }))
    .toSorted((a, b) => a.distance_km - b.distance_km)
    .slice(Number(query.offset) || 0, (Number(query.offset) || 0) + (Number(query.limit) || 50));
}
