/*
 * Builds the demo shops of a city from one fixed list and finds them again by id or owner.
 * `getShops` chooses list entries and positions for the city centre and its outer districts, has
 * `makeShop` turn each pair into a full record, and keeps the result in a map for later calls. A
 * shop's id encodes its city and its place in that result, which lets `findShop` go straight to
 * the right city. The order of the list and of the generated places is therefore part of the data:
 * changing it changes ids, owners and positions.
 */
import type { ShopDetail, ShopRow } from '../../src/api/base/shops';
import type { Coordinates } from '../../src/services/location/coordinates';
import { seededPick, seededRandom } from '../core/seededRandom';
import { cities, distanceInDegrees, findCityByName, findNearest, type City } from '../location/divisions';
import { getAddressParts } from '../location/town';
import type { Subject } from '../pictures/draw';
import { documentPhotoUrl, pictureUrl, shopPhotoUrl } from '../pictures/urls';
import { getSubcategoryId } from './categories';

export interface Shop extends Coordinates {
  /**
   * City id times 1000 plus a number counted from 1, so a city must stay below 1000 shops or its
   * ids run into the next city's range.
   */
  id: number;
  city: City;
  /**
   * The district nearest to the shop's position, or id 0 with an empty name if the city has no
   * districts.
   */
  area: { id: number; name: string };
  /**
   * The distance is left out because it depends on who asks; the endpoints add it to each reply.
   */
  row: Omit<ShopRow, 'distance_km'>;
  detail: ShopDetail;
}

/**
 * Fields of each line: name | picture (empty: shop front) | category | subcategory | rating | monthly sales | points in
 * percent.
 */
type Entry = [string, Subject | '', string, string, string, string, string?];
/**
 * Line order matters: 贵阳 numbers its central shops by line, and `CHENS_SHOP_ID` relies on 老黔贵酸汤鱼馆
 * being the second. An empty last field means that the shop has no points ratio.
 */
const SHOPS = `
花溪牛肉粉（云栖店）|noodles|1|粉面小吃|4.9|3862|12
老黔贵酸汤鱼馆|fish|1|酸汤鱼|4.8|2417|15
慢时光咖啡|coffee|2|咖啡|4.9|1986|10
映月小笼包|steamer|1|粉面小吃|4.7|3120|8
山城记忆老火锅|hotpot|1|火锅|4.8|2750|18
鲜果时间|fruit|3|水果|4.6|1433|5
一盏茶饮|milkTea|2|奶茶|4.7|4210|8
云栖影城|cinema|4|影院|4.8|1675|20
阿婆家常菜|stirFry|1|家常菜|4.7|1892|12.5
丝语造型|hair|5|美发|4.6|642|22
夜市王烧烤|skewers|1|烧烤|4.5|2988|10
麦香村烘焙|cake|2|蛋糕面包|4.8|1540|9
邻里便利店|market|3|便利店|4.4|5210|3
铁人健身俱乐部|gym|7|健身房|4.7|388|25
好乐迪量贩KTV|karaoke|4|KTV|4.5|920|18
林泉足道养生馆|spa|8|足道|4.8|760|20
一束花艺|flowers|9|鲜花|4.9|512|15
汉堡研究所|burger|1|快餐|4.6|2240|7
枫桥精品酒店|hotel|6|酒店|4.7|434|12
青云路丝娃娃||1|粉面小吃|4.8|2630|10
肠旺面老字号|noodles|1|粉面小吃|4.9|4016|8
豆米火锅小院|hotpot|1|火锅|4.7|1320|16
半山咖啡实验室|coffee|2|咖啡|4.8|870|10
喜糖蛋糕工坊|cake|2|蛋糕面包|4.6|1105|12
百果园子|fruit|3|水果|4.5|1980|4
蒸味包点铺|steamer|1|粉面小吃|4.4|2875|5
乌江豆腐鱼|fish|1|酸汤鱼|4.6|1460|14
木棉花民宿|hotel|6|民宿|4.9|268|15
云上瑜伽|gym|7|瑜伽|4.8|215|20
花间堂推拿|spa|8|推拿|4.5|395|18
碧海烤肉铺子|skewers|1|烧烤|4.7|2150|11
茶里巴人|milkTea|2|奶茶|4.5|3340|6
城南旧事私房菜|stirFry|1|家常菜|4.9|982|15
剪刀手发型工作室|hair|5|美发|4.7|534|20
绿野生鲜超市|market|3|生鲜|4.6|4480|4
星光影院（望山店）|cinema|4|影院|4.4|1190|15
麦克风主题KTV|karaoke|4|KTV|4.6|640|16
小森林花店|flowers|9|绿植|4.7|330|12
街角手作汉堡|burger|1|快餐|4.5|1760|
一个名字长到菜单都写不下的贵州家常菜馆（金阳大道旗舰店）|stirFry|1|家常菜|4.3|75|12.96
`
  .trim()
  .split('\n')
  .map((line) => line.split('|') as Entry);

/** Returns a position near `middle`. The first shops are next to it, the last ones several kilometres away. */
function placeAround(middle: Coordinates, index: number, turn: number): Coordinates {
  // Grows a little faster than linearly, in degrees: index 0 gives 0.0012, index 10 gives 0.0012 +
  // 0.012 + 0.003 = 0.0162, roughly 1.8 km.
  const away = 0.0012 + 0.0012 * index + 0.00003 * index ** 2;
  // A step of 2.4 radians, about 137.5 degrees, keeps neighbours in the list from lining up on one
  // side. `turn` rotates the whole pattern, so that places with different ids don't look alike.
  const angle = index * 2.4 + turn;
  return {
    latitude: middle.latitude + away * Math.sin(angle),
    longitude: middle.longitude + 1.1 * away * Math.cos(angle),
  };
}

/**
 * Random-looking values are seeded with the shop's id, so they depend on its number and not on
 * when it is built. The points ratio is stored twice, in `row` as null and in `detail` as
 * undefined when absent; a change to it has to reach both.
 */
function makeShop(city: City, number: number, entry: Entry, point: Coordinates): Shop {
  const [name, subject, category, second, rating, sales, ratio] = entry;
  const id = city.id * 1000 + number;
  const area = findNearest(point, city.districts) ?? { id: 0, name: '' };
  const { township, street, number: house } = getAddressParts(point);
  const address = area.name + township + street + house;
  return {
    ...point,
    id,
    city,
    area,
    row: {
      merchant_id: id,
      name,
      // The server sends ratings as text.
      rating,
      sales: Number(sales),
      image: subject ? pictureUrl(subject, id) : shopPhotoUrl('storefront', name),
      address,
      isGold: seededRandom('gold', id) > 0.6,
      primary_category_id: Number(category),
      subCategoryIds: [getSubcategoryId(Number(category), second)],
      offline_profit_ratio: ratio || null,
    },
    detail: {
      owner_uuid: id === CHENS_SHOP_ID ? CHENS_UUID : ownerUuidOf(id),
      contact_phone: `0851-8${1_000_000 + Math.floor(seededRandom('phone', id) * 8_999_999)}`,
      store_certificates: [
        { name: '营业执照', url: documentPhotoUrl('licence') },
        { name: '食品经营许可证', url: documentPhotoUrl('permit') },
      ].slice(0, Number(category) < 4 ? 2 : 1),
      store_address: city.province + city.name + address,
      store_latitude: point.latitude,
      store_longitude: point.longitude,
      storefront_photos: [shopPhotoUrl('storefront', name)],
      cashier_photos: [shopPhotoUrl('counter', name)],
      interior_photos: [shopPhotoUrl('interior', name), ...(subject ? [pictureUrl(subject, `${id}b`)] : [])],
      offline_profit_ratio: ratio || undefined,
      sales: Number(sales),
    },
  };
}

/**
 * `findShopByOwner` passes an empty id to get the bare prefix, so the id has to stay at the end.
 */
const ownerUuidOf = (id: number | string) => `merchant-${id}`;

/** The demo merchant 陈建国 owns a shop in the centre of 贵阳. */
const CHENS_UUID = 'person-chen';
/**
 * The 2 is the shop's line in `SHOPS`, which holds because 贵阳 takes every line in order.
 */
const CHENS_SHOP_ID = findCityByName('贵阳')!.id * 1000 + 2;

/**
 * With 40 entries in `SHOPS`, the step of 7 in `getShops` picks 8 different ones per district,
 * since 7 and 40 share no factor. A list length divisible by 7 could bring repeats.
 */
const SHOPS_PER_DISTRICT = 8;
/**
 * In degrees. A district this close to the city's centre gets no branches of its own, because the city's shops are
 * already there.
 */
const CITY_CENTRE_DEGREES = 0.03;

/**
 * Drops an existing branch suffix before adding the new one: 花溪牛肉粉（云栖店） in a district called 南明区
 * becomes 花溪牛肉粉（南明店）.
 */
const toBranch = (district: string, [name, ...rest]: Entry): Entry => [
  `${name.replace(/（.*/, '')}（${district.replace(/[区县市]$/, '')}店）`,
  ...rest,
];

/**
 * Callers receive the stored arrays and shops themselves, so a change made to one would show up in
 * every later lookup.
 */
const shopsByCity = new Map<number, Shop[]>();

/**
 * Returns all shops of a city. The centre of 贵阳 has every shop in `SHOPS`, other city centres have about half of them.
 * Each outer district has some branches.
 */
export function getShops(city: City): Shop[] {
  const existing = shopsByCity.get(city.id);
  if (existing) return existing;
  const isHome = city === findCityByName('贵阳');
  // The index is taken after the filter, so a city with fewer shops has no gaps in its spiral or
  // its numbers. Outside 贵阳 a shop's number therefore need not match its line in `SHOPS`.
  const spots = [
    ...SHOPS.filter((_shop, index) => isHome || seededPick([true, false], city.id, index)).map((entry, index) => ({
      entry,
      point: placeAround(city, index, city.id),
    })),
    ...city.districts
      .filter((district) => distanceInDegrees(district, city) > CITY_CENTRE_DEGREES)
      .flatMap((district) =>
        Array.from({ length: SHOPS_PER_DISTRICT }, (_, index) => ({
          entry: toBranch(district.name, SHOPS[(3 * district.id + 7 * index) % SHOPS.length]!),
          point: placeAround(district, index, district.id),
        })),
      ),
  ];
  const shops = spots.map(({ entry, point }, index) => makeShop(city, index + 1, entry, point));
  shopsByCity.set(city.id, shops);
  return shops;
}

/**
 * For id 7002 the city is floor(7002 / 1000) = 7. Text that isn't a number gives NaN, which equals
 * no city id, so the result is undefined.
 */
export function findShop(id: string): Shop | undefined {
  const city = cities.find((each) => each.id === Math.floor(Number(id) / 1000));
  return city && getShops(city).find((shop) => String(shop.id) === id);
}

export const findShopByOwner = (uuid: string): Shop | undefined =>
  findShop(uuid === CHENS_UUID ? String(CHENS_SHOP_ID) : uuid.replace(ownerUuidOf(''), ''));

/** Returns how many customers have rated the shop: about every seventh. */
export const getReviewCount = ({ row }: Shop): number => Math.round(Number(row.sales) * 0.135);

/**
 * Treats the small area as flat: longitude shrinks by the cosine of the mean latitude, and 6371 is
 * the earth's radius in kilometres. Good for distances within a city. The result is rounded to
 * metres: 0.01 degrees of latitude give 1.112.
 */
export function distanceInKilometres(one: Coordinates, other: Coordinates): number {
  const radians = Math.PI / 180;
  const x = (one.longitude - other.longitude) * radians * Math.cos(((one.latitude + other.latitude) / 2) * radians);
  const y = (one.latitude - other.latitude) * radians;
  return Math.round(Math.hypot(x, y) * 6371 * 1000) / 1000;
}
