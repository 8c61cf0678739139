import type { LocalServer } from '../../core/LocalServer';
import { ok, paginate, refuse } from '../../core/replies';
import { getOrigin, TerminalMall } from '../../mall/TerminalMall';
import { findShop } from '../../shops/shopList';
import { ShopCatalogues } from '../ShopCatalogues';

/** Adds the endpoints for the public page of a shop: menu, categories and products. No sign-in is required. */
export function addShopGoodsEndpoints(server: LocalServer): void {
  const catalogues = server.getState(ShopCatalogues);
  server.addEndpoint<'getShopCustomMenuByMerchant'>(
    'GET /user/buz/public/shop/:merchantId/custom-menu',
    ({ params }) => {
      const { menu = [] } = catalogues.getCatalogue(params.merchantId!);
      return ok({ list: menu, total: menu.length });
    },
  );

  server.addEndpoint<'getShopWechatUrlLink'>('GET /user/buz/public/shop-wechat-url-link', ({ query }) =>
    findShop(query.merchant_id ?? '')
      ? ok({ urlLink: `https://wxaurl.example/shop-${query.merchant_id}` })
      : refuse('店铺不存在'),
  );

  // Without a `merchant_id`, the next two routes return equipment that merchants can buy, such as payment terminals.
  const mall = server.getState(TerminalMall);
  server.addEndpoint<'getShopGoodsForDisplay' | 'getMerchantMallGoods'>(
    'GET /product/merchant-mall/goods',
    (request) => {
      const { query } = request;
      if (!query.merchant_id) return ok(paginate(mall.listGoods(getOrigin(request), query.category_id), query));
      const goods = catalogues.getGoodsOnShelf(query.merchant_id);
      const wanted = query.custom_menu_id;
      return ok(
        paginate(wanted ? goods.filter(({ custom_menu_id }) => String(custom_menu_id) === wanted) : goods, query),
      );
    },
  );
  // `addEndpoint` can't check this reply, because the API client renames the fields of the categories.
  server.addRoute('GET /product/merchant-mall/categories', ({ query }) =>
    ok(query.merchant_id ? catalogues.categoriesOf(query.merchant_id) : mall.categories),
  );
}
