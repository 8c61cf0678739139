import type { HomeIconRow, RecommendBanner } from '../../src/api/base/home';
import type { Platform } from '../core/Platform';
import { ok } from '../core/replies';
import { bannerOf } from '../pictures/urls';
import { ShopChanges } from '../shop/ShopChanges';
import { categories } from '../shops/categories';
import { shopOwnedBy } from '../shops/shopList';

/** What the platform shows at the top of the home page. */
export function endpoints(platform: Platform): void {
  platform.on<'getRecommendBanners'>('GET /api/public/ads/banners', () => ok(BANNERS));
  platform.on<'getShopHomeIcons'>('GET /api/public/shop-home-icons', () => {
    const { row } = platform.of(ShopChanges).present(shopOwnedBy('person-chen')!);
    const shop = { ...row, id: row.merchant_id, distance: 1.2 };
    return ok([...ICONS, opening(25, '逛一家店', 'xdianpu', '#C4673A', 'ShopDetail', { shop })]);
  });
}

const BANNERS: RecommendBanner[] = [
  {
    id: 1,
    image: bannerOf('sourSoup'),
    app_link_target: 'PlateListPage',
    app_link_params: { plateKey: '1', plateName: '美食' },
  },
  {
    id: 2,
    image: bannerOf('coffee'),
    app_link_target: 'PlateListPage',
    app_link_params: { plateKey: '2', plateName: '咖啡甜点' },
  },
  { id: 3, image: bannerOf('members'), app_link_target: 'MainTabs', app_link_params: { screen: 'Profile' } },
  { id: 4, image: bannerOf('winter'), app_link_target: 'MarketingPromo', app_link_params: { slug: 'winter-noodles' } },
  { id: 5, image: bannerOf('merchants'), app_link_target: 'Buz', app_link_params: { screen: 'HelpCenter' } },
];

/** An entry that opens a screen of the app. */
const opening = (
  id: number,
  label: string,
  icon_id: string,
  color: string,
  link_target: string,
  link_params?: object,
): HomeIconRow => ({ id, label, icon_id, color, link_type: 'navigation', link_target, link_params });

const ICONS: HomeIconRow[] = [
  ...categories.map(({ id, label, icon, color }) => ({ id, label, icon_id: icon, color })),
  { id: 'takeout', label: '外卖', icon_id: 'xwaimai', color: '#F2A02C' },
  opening(20, '会员中心', 'xhuangjinhuiyuan', '#C08A2D', 'MemberCenter'),
  {
    id: 21,
    label: '用户协议',
    icon_id: 'xguanyu',
    color: '#6A625B',
    link_type: 'internal_web',
    link_target: '/rules.html',
  },
  opening(22, '商品分类', 'xfenlei', '#7A6A55', 'CategoryList'),
  opening(23, '店庆活动', 'xchoujiang1', '#D8433B', 'ActivityDetail'),
  opening(24, '本周话题', 'xpingfenshoucang', '#3E8E7E', 'DynamicDetail'),
];
