import type { Platform } from '../../core/Platform';
import { ok, page, refuse } from '../../core/replies';
import { originOf, TerminalMall } from '../../mall/TerminalMall';
import { shopWithId } from '../../shops/shopList';
import { Assortments } from '../Assortments';

/** The page of a shop, open to everybody: its menu, its categories and its goods. */
export function shopGoods(platform: Platform): void {
  const assortments = platform.of(Assortments);
  platform.on<'getShopCustomMenuByMerchant'>('GET /user/buz/public/shop/:merchantId/custom-menu', ({ params }) => {
    const { menu = [] } = assortments.of(params.merchantId!);
    return ok({ list: menu, total: menu.length });
  });

  platform.on<'getShopWechatUrlLink'>('GET /user/buz/public/shop-wechat-url-link', ({ query }) =>
    shopWithId(query.merchant_id ?? '')
      ? ok({ urlLink: `https://wxaurl.example/shop-${query.merchant_id}` })
      : refuse('店铺不存在'),
  );

  // Without a merchant these two ask for what the platform sells to merchants.
  const mall = platform.of(TerminalMall);
  platform.on<'getShopGoodsForDisplay' | 'getMerchantMallGoods'>('GET /product/merchant-mall/goods', (call) => {
    const { query } = call;
    if (!query.merchant_id) return ok(page(mall.listed(originOf(call), query.category_id), query));
    const goods = assortments.onShelf(query.merchant_id);
    const wanted = query.custom_menu_id;
    return ok(page(wanted ? goods.filter(({ custom_menu_id }) => String(custom_menu_id) === wanted) : goods, query));
  });
  // The mall's own names for them; the client gives them others.
  platform.route('GET /product/merchant-mall/categories', ({ query }) =>
    ok(query.merchant_id ? assortments.categoriesOf(query.merchant_id) : mall.categories),
  );
}
