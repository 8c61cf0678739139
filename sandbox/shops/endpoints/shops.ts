/*
 * Answers requests for shops from the generated data in `shopList`. Both listings go through
 * `findShops`, which picks a city, filters, measures distances and cuts out a page; it receives
 * `openShops`, so approved changes are applied and closed shops dropped before that. Lookups of
 * single shops also apply approved changes, but still return a shop that is closed.
 */
import type { ShopRow, ShopSubcategory } from '../../../src/api/base/shops';
import type { LocalServer } from '../../core/LocalServer';
import { notFound, ok } from '../../core/replies';
import { cities, findCityAt, findCityByName, type City } from '../../location/divisions';
import { ShopChangeRequests } from '../../shop/ShopChangeRequests';
import { UnreviewedShopSettings } from '../../shop/UnreviewedShopSettings';
import { getSubcategoryId, shopCategories } from '../categories';
import { distanceInKilometres, findShop, findShopByOwner, getShops, type Shop } from '../shopList';

/**
 * Adds the endpoints that list and search shops, and return their details. Lists leave out shops that their owner has
 * closed.
 */
export function addShopEndpoints(server: LocalServer): void {
  const shopSettings = server.getState(UnreviewedShopSettings);
  const changeRequests = server.getState(ShopChangeRequests);
  // Only an explicit false closes a shop; one whose `is_open` is undefined stays listed.
  const isOpen = ({ detail }: Shop) => shopSettings.get(detail.owner_uuid).is_open !== false;
  const openShops = (city: City) =>
    getShops(city)
      .map((shop) => changeRequests.withApprovedChanges(shop))
      .filter(isOpen);

  // An unknown category yields an empty list. In category 2, 奶茶 stands at index 1 and gets the id
  // 2 * 100 + 1 + 1 = 202.
  server.addEndpoint<'getShopSubcategories'>('GET /api/public/shop-subcategories', ({ query }) => {
    const category = shopCategories.find(({ id }) => String(id) === query.shop_category_id);
    return ok(
      (category?.subcategories ?? []).map((label): ShopSubcategory => ({
        id: getSubcategoryId(category!.id, label),
        label,
      })),
    );
  });

  server.addEndpoint<'getNearbyShops'>('GET /api/public/shops/nearby', ({ query }) => ok(findShops(query, openShops)));

  // The keyword is matched after `findShops`, so the query's own limit must wait: passing on a
  // limit of 10 would search only the 10 nearest shops. The empty `areaId` switches off the
  // district filter.
  server.addEndpoint<'searchShops'>('GET /api/public/shops/search', ({ query }) =>
    ok(
      findShops({ ...query, areaId: '', limit: '1000' }, openShops, true)
        .filter(({ name, address }) => `${name}${address}`.includes(query.keyword ?? ''))
        .slice(0, Number(query.limit)),
    ),
  );

  server.addEndpoint<'getMerchantInfoByOwnerUuids'>(
    'GET /api/public/shops/merchant-info-by-owner-uuids',
    ({ query }) => {
      // Unknown owners drop out through the empty array, so the reply can have fewer keys than the
      // request had uuids.
      const found = (query.uuids ?? '')
        .split(',')
        .flatMap((uuid) => findShopByOwner(uuid) ?? [])
        .map((shop) => changeRequests.withApprovedChanges(shop));
      return ok(
        Object.fromEntries(
          found.map(({ row, detail }) => [
            detail.owner_uuid,
            { store_name: row.name, store_avatar: row.image, store_home_image: row.image },
          ]),
        ),
      );
    },
  );

  server.addEndpoint<'getShopDetail'>('GET /api/public/shops/:id', ({ params }) => {
    const shop = findShop(params.id ?? '');
    return shop ? ok(changeRequests.withApprovedChanges(shop).detail) : notFound('店铺不存在');
  });
}

/**
 * Returns the shops of a city that match the query, nearest first. Without a city in the query, uses the one at the
 * user's position.
 */
function findShops(query: Record<string, string>, shopsIn: (city: City) => Shop[], withRegion = false): ShopRow[] {
  const here = { latitude: Number(query.latitude), longitude: Number(query.longitude) };
  // An id that matches no city also falls through to the position, and 贵阳 is the last resort.
  const city = cities.find(({ id }) => String(id) === query.cityId) ?? findCityAt(here) ?? findCityByName('贵阳')!;
  const fits = (shop: Shop) =>
    (!query.areaId || String(shop.area.id) === query.areaId) &&
    (!query.plateKey || String(shop.row.primary_category_id) === query.plateKey);
  // Distances must exist before sorting, and sorting must come before the page cut. An offset of
  // 20 with a limit of 10 gives `slice(20, 30)`; a missing or zero limit means 50.
  return shopsIn(city)
    .filter(fits)
    .map((shop) => ({
      ...shop.row,
      distance_km: distanceInKilometres(here, shop),
      ...(withRegion && { city_name: city.name, area_name: shop.area.name }),
    }))
    .toSorted((a, b) => a.distance_km - b.distance_km)
    .slice(Number(query.offset) || 0, (Number(query.offset) || 0) + (Number(query.limit) || 50));
}
