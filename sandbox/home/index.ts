/*
 * Answers the home page with fixed banners and a row of icons. The banners and all icons but one
 * are constants, built once when the module loads. The last icon is made for each request, because
 * it carries a whole shop with the changes approved up to then.
 */
import type { HomeIconRow, RecommendBanner } from '../../src/api/base/home';
import type { LocalServer } from '../core/LocalServer';
import { ok } from '../core/replies';
import { bannerUrl } from '../pictures/urls';
import { ShopChangeRequests } from '../shop/ShopChangeRequests';
import { shopCategories } from '../shops/categories';
import { distanceInKilometres, findShopByOwner } from '../shops/shopList';

/** Adds the banners and icons at the top of the home page. */
export function addEndpoints(server: LocalServer): void {
  server.addEndpoint<'getRecommendBanners'>('GET /api/public/ads/banners', () => ok(BANNERS));
  server.addEndpoint<'getShopHomeIcons'>('GET /api/public/shop-home-icons', () => {
    // The shop is read anew each time, so that newly approved changes show on the next request.
    // `person-chen` must own a shop in the list, as `!` skips the check.
    const shop = server.getState(ShopChangeRequests).withApprovedChanges(findShopByOwner('person-chen')!);
    // `id` and `distance` come after the row, so they win over fields of the same name in it.
    const shownShop = { ...shop.row, id: shop.id, distance: distanceInKilometres(shop.city, shop) };
    return ok([...ICONS, createScreenIcon(25, '逛一家店', 'xdianpu', '#C4673A', 'ShopDetail', { shop: shownShop })]);
  });
}

const BANNERS: RecommendBanner[] = [
  {
    id: 1,
    image: bannerUrl('sourSoup'),
    app_link_target: 'PlateListPage',
    app_link_params: { plateKey: '1', plateName: '美食' },
  },
  {
    id: 2,
    image: bannerUrl('coffee'),
    app_link_target: 'PlateListPage',
    app_link_params: { plateKey: '2', plateName: '咖啡甜点' },
  },
  { id: 3, image: bannerUrl('members'), app_link_target: 'MainTabs', app_link_params: { screen: 'Profile' } },
  { id: 4, image: bannerUrl('winter'), app_link_target: 'MarketingPromo', app_link_params: { slug: 'winter-noodles' } },
  { id: 5, image: bannerUrl('merchants'), app_link_target: 'Buz', app_link_params: { screen: 'HelpCenter' } },
];

/** Returns an icon that opens a screen of the app. */
const createScreenIcon = (
  id: number,
  label: string,
  icon_id: string,
  color: string,
  link_target: string,
  link_params?: object,
): HomeIconRow => ({ id, label, icon_id, color, link_type: 'navigation', link_target, link_params });

/**
 * `createScreenIcon` has to stand above this list, since the list calls it while the module loads.
 * The numbers 20 to 24 go on with 25 in the icon added per request.
 */
const ICONS: HomeIconRow[] = [
  ...shopCategories.map(({ id, label, icon, color }) => ({ id, label, icon_id: icon, color })),
  { id: 'takeout', label: '外卖', icon_id: 'xwaimai', color: '#F2A02C' },
  createScreenIcon(20, '会员中心', 'xhuangjinhuiyuan', '#C08A2D', 'MemberCenter'),
  {
    id: 21,
    label: '用户协议',
    icon_id: 'xguanyu',
    color: '#6A625B',
    link_type: 'internal_web',
    link_target: '/rules.html',
  },
  createScreenIcon(22, '商品分类', 'xfenlei', '#7A6A55', 'CategoryList'),
  createScreenIcon(23, '店庆活动', 'xchoujiang1', '#D8433B', 'ActivityDetail'),
  createScreenIcon(24, '本周话题', 'xpingfenshoucang', '#3E8E7E', 'DynamicDetail'),
];
