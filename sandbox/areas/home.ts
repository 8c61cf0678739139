/*
 * Supplies the banners and the icon row of the home page, both without a sign-in. The two lists
 * are built once when the module loads and are declared below the function; this works because the
 * handlers read them later, on a request.
 */
import type { HomeIconRow, RecommendBanner } from '../../src/api/base/home';
import type { Platform } from '../core/Platform';
import { ok } from '../core/replies';
import { bannerOf } from '../pictures/urls';
import { categories } from '../shops/categories';

/** What the platform shows at the top of the home page. */
export function home(platform: Platform): void {
  platform.on('GET /api/public/ads/banners', () => ok(BANNERS));
  platform.on('GET /api/public/shop-home-icons', () => ok(ICONS));
}

/**
 * The parameters belong to the target: `PlateListPage` gets a key and a name, `MainTabs` gets a
 * screen.
 */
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
];

/**
 * The shop categories come first, in their own order. Like them, the takeout entry has no link
 * fields.
 */
const ICONS: HomeIconRow[] = [
  ...categories.map(({ id, label, icon, color }) => ({ id, label, icon_id: icon, color })),
  { id: 'takeout', label: '外卖', icon_id: 'xwaimai', color: '#F2A02C' },
  {
    id: 20,
    label: '会员中心',
    icon_id: 'xhuangjinhuiyuan',
    color: '#C08A2D',
    link_type: 'navigation',
    link_target: 'MemberCenter',
  },
  {
    id: 21,
    label: '用户协议',
    icon_id: 'xguanyu',
    color: '#6A625B',
    link_type: 'internal_web',
    link_target: '/rules.html',
  },
];
