/*
 * Lets a shop owner list, create, edit, delete and shelve products, and stands in for the
 * reviewers through events. A product moves through `status`: 0 is a draft, 1 waits for review, 2
 * is approved and 3 is rejected. Being on the shelf is a separate flag that can be switched on
 * only at status 2. Handlers check ownership first, then change the shop's catalogue in place, so
 * later requests see the result.
 */
import type { MerchantGoodsDraft } from '../../../src/api/mall/merchantGoods';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { notFound, ok, okWithMessage, paginate, refuse } from '../../core/replies';
import { findShopByOwner } from '../../shops/shopList';
import { getGoodsCategories, goodsCategories } from '../categories';
import { ShopCatalogues } from '../ShopCatalogues';

const GOODS = '/product/merchant/goods';
const AREA = '店铺商品';
/**
 * A function, so that the shop is looked up when an event runs and not when the module loads.
 */
const getDemoShopId = () => String(findShopByOwner('person-chen')!.id);
const EXTRA_GOODS_COUNT = 230;

const FIELDS_ONLY_IN_DETAIL = { spec: undefined, unit: undefined, supplier: undefined, support_pickup: undefined };

/** Adds the endpoints for the merchant's own view of the products, with drafts and reviews. */
export function addMerchantGoodsEndpoints(server: LocalServer): void {
  const catalogues = server.getState(ShopCatalogues);

  server.addEndpoint<'getGoodsCategories'>('GET /product/goods-categories', () => ok(goodsCategories));
  server.addEndpoint<'getGoodsCategoriesForShop'>('GET /product/goods-categories-for-shop', ({ query }) =>
    ok(getGoodsCategories(Number(query.shop_category_id))),
  );
  server.addEndpoint<'getShopCustomMenu'>(
    'GET /user/buz/shop-custom-menu',
    requireSignIn(({ user }) => {
      // A user without a shop is looked up under the text 'undefined', which gives an empty menu
      // with total 0.
      const { menu = [] } = catalogues.getCatalogue(String(findShopByOwner(user.profile.uuid)?.id));
      return ok({ list: menu, total: menu.length });
    }),
  );

  /** Refuses requests for another merchant's shop. */
  const requireOwnShop = <Result>(work: (merchantId: string, request: RoutedRequest) => Result) =>
    requireSignIn((request) => {
      // GET and DELETE requests can name the shop in the query, others in the body. A missing id
      // becomes 'undefined' and is refused below.
      const named = String(request.query.merchant_id ?? request.body?.merchant_id);
      const shop = findShopByOwner(request.user.profile.uuid);
      return shop && String(shop.id) === named ? work(named, request) : refuse('商家信息不符');
    });
  // Returns the stored object itself, not a copy, so the shelf handler can change it directly.
  const goodsOf = (merchantId: string, { params }: RoutedRequest) =>
    catalogues.getCatalogue(merchantId).goods.find(({ id }) => String(id) === params.id);

  server.addEndpoint<'getMerchantGoodsList'>(
    `GET ${GOODS}`,
    requireOwnShop((merchantId, { query }) => {
      // A missing or empty filter accepts every value. The text '0' is not empty, so `status=0`
      // does select the drafts.
      const fits = (value: number, wanted?: string) => !wanted || String(value) === wanted;
      const found = catalogues
        .getCatalogue(merchantId)
        .goods.filter(
          ({ status, shelf_status }) => fits(status, query.status) && fits(shelf_status, query.shelf_status),
        );
      // The fields are blanked after paging, on copies, so the stored products keep them for the
      // detail endpoint.
      const { list, ...rest } = paginate(found, query);
      // Product lists leave out fields that only a product's details have.
      return ok({ ...rest, list: list.map((goods) => ({ ...goods, ...FIELDS_ONLY_IN_DETAIL })) });
    }),
  );
  server.addEndpoint<'getMerchantGoodsDetail'>(
    `GET ${GOODS}/:id`,
    requireOwnShop((merchantId, request) => {
      const goods = goodsOf(merchantId, request);
      return goods ? ok(goods) : notFound('商品不存在');
    }),
  );

  // The negated comparisons also catch missing values and NaN. A price of 12 with an original
  // price of 0 passes; a price of 0 does not.
  const problemOf = ({ goods_name, price, original_price }: MerchantGoodsDraft) =>
    !goods_name ? '请填写商品名称' : !(price > 0) || !(original_price >= 0) ? '商品价格无效' : undefined;

  server.addEndpoint<'addMerchantGoods'>(
    `POST ${GOODS}`,
    requireOwnShop((merchantId, { body }) => {
      const problem = problemOf(body);
      return problem ? refuse(problem) : ok({ id: catalogues.save(merchantId, body).id });
    }),
  );
  server.addEndpoint<'updateMerchantGoods'>(
    `PUT ${GOODS}/:id`,
    requireOwnShop((merchantId, request) => {
      const former = goodsOf(merchantId, request);
      // A missing product must be refused here, because `save` without a former product would add
      // a new one. An edit keeps the id, creation time and sales, but takes an approved product
      // off the shelf and back to status 1, or to 0 as a draft.
      const problem = former ? problemOf(request.body) : '商品不存在';
      return problem ? refuse(problem) : ok({ id: catalogues.save(merchantId, request.body, former).id });
    }),
  );
  server.addEndpoint<'deleteMerchantGoods'>(
    `DELETE ${GOODS}/:id`,
    requireOwnShop((merchantId, request) => {
      const former = goodsOf(merchantId, request);
      // This also refuses an unknown id, whose status is undefined.
      if (former?.status !== 0) return refuse('只能删除草稿');
      const { goods } = catalogues.getCatalogue(merchantId);
      goods.splice(goods.indexOf(former), 1);
      return okWithMessage('已删除');
    }),
  );
  server.addEndpoint<'setMerchantGoodsShelf'>(
    `PUT ${GOODS}/:id/shelf`,
    requireOwnShop((merchantId, request) => {
      const goods = goodsOf(merchantId, request);
      if (!goods) return refuse('商品不存在');
      // Taking a product off the shelf is allowed in any status.
      if (request.body.shelf_status === 1 && goods.status !== 2) return refuse('商品尚未通过审核');
      goods.shelf_status = request.body.shelf_status;
      return ok(null);
    }),
  );

  // Approval leaves `shelf_status` alone: a waiting product goes from 1 to 2 but stays hidden
  // until the merchant shelves it.
  const review = (status: number) => () => {
    for (const goods of catalogues.getCatalogue(getDemoShopId()).goods) if (goods.status === 1) goods.status = status;
  };
  server.addEvent(AREA, '待审核的商品全部通过', review(2));
  server.addEvent(AREA, '待审核的商品全部驳回', review(3));
  server.addEvent(AREA, `再上架 ${EXTRA_GOODS_COUNT} 件商品`, () => {
    const { goods } = catalogues.getCatalogue(getDemoShopId());
    // The copies take over the status and shelf flag of this product, so customers see them at
    // once. They get the ids 9001 to 9230 and go to the end of the list.
    const template = goods.find(({ shelf_status }) => shelf_status === 1)!;
    for (let number = 1; number <= EXTRA_GOODS_COUNT; number += 1)
      goods.push({ ...template, id: 9000 + number, goods_name: `酸汤料包 第 ${number} 批` });
  });
}
