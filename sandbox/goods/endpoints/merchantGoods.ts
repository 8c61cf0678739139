import type { MerchantGoodsDraft } from '../../../src/api/mall/merchantGoods';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { done, notFound, ok, page, refuse } from '../../core/replies';
import { shopOwnedBy } from '../../shops/shopList';
import { Assortments } from '../Assortments';
import { goodsCategories, goodsCategoriesFor } from '../categories';

const GOODS = '/product/merchant/goods';
const AREA = '店铺商品';
/** Of the demonstration's merchant. */
const DEMONSTRATION_SHOP = () => String(shopOwnedBy('person-chen')!.id);
const MANY = 230;

const UNTOLD = { spec: undefined, unit: undefined, supplier: undefined, support_pickup: undefined };

/** The goods of a shop as its merchant keeps them. */
export function merchantGoods(platform: Platform): void {
  const assortments = platform.of(Assortments);

  platform.on<'getGoodsCategories'>('GET /product/goods-categories', () => ok(goodsCategories));
  platform.on<'getGoodsCategoriesForShop'>('GET /product/goods-categories-for-shop', ({ query }) =>
    ok(goodsCategoriesFor(Number(query.shop_category_id))),
  );
  platform.on<'getShopCustomMenu'>(
    'GET /user/buz/shop-custom-menu',
    signedIn(({ person }) => {
      const { menu = [] } = assortments.of(String(shopOwnedBy(person.profile.uuid)?.id));
      return ok({ list: menu, total: menu.length });
    }),
  );

  /** Nobody touches the goods of another shop. */
  const asMerchant = <Result>(work: (merchantId: string, call: Call) => Result) =>
    signedIn((call) => {
      const named = String(call.query.merchant_id ?? call.body?.merchant_id);
      const shop = shopOwnedBy(call.person.profile.uuid);
      return shop && String(shop.id) === named ? work(named, call) : refuse('商家信息不符');
    });
  const goodsOf = (merchantId: string, { params }: Call) =>
    assortments.of(merchantId).goods.find(({ id }) => String(id) === params.id);

  platform.on<'getMerchantGoodsList'>(
    `GET ${GOODS}`,
    asMerchant((merchantId, { query }) => {
      const fits = (value: number, wanted?: string) => !wanted || String(value) === wanted;
      const found = assortments
        .of(merchantId)
        .goods.filter(
          ({ status, shelf_status }) => fits(status, query.status) && fits(shelf_status, query.shelf_status),
        );
      const { list, ...rest } = page(found, query);
      // A row tells less than the whole record.
      return ok({ ...rest, list: list.map((goods) => ({ ...goods, ...UNTOLD })) });
    }),
  );
  platform.on<'getMerchantGoodsDetail'>(
    `GET ${GOODS}/:id`,
    asMerchant((merchantId, call) => {
      const goods = goodsOf(merchantId, call);
      return goods ? ok(goods) : notFound('商品不存在');
    }),
  );

  const problemOf = ({ goods_name, price, original_price }: MerchantGoodsDraft) =>
    !goods_name ? '请填写商品名称' : !(price > 0) || !(original_price >= 0) ? '商品价格无效' : undefined;

  platform.on<'addMerchantGoods'>(
    `POST ${GOODS}`,
    asMerchant((merchantId, { body }) => {
      const problem = problemOf(body);
      return problem ? refuse(problem) : ok({ id: assortments.save(merchantId, body).id });
    }),
  );
  platform.on<'updateMerchantGoods'>(
    `PUT ${GOODS}/:id`,
    asMerchant((merchantId, call) => {
      const former = goodsOf(merchantId, call);
      const problem = former ? problemOf(call.body) : '商品不存在';
      return problem ? refuse(problem) : ok({ id: assortments.save(merchantId, call.body, former).id });
    }),
  );
  platform.on<'deleteMerchantGoods'>(
    `DELETE ${GOODS}/:id`,
    asMerchant((merchantId, call) => {
      const former = goodsOf(merchantId, call);
      if (former?.status !== 0) return refuse('只能删除草稿');
      const { goods } = assortments.of(merchantId);
      goods.splice(goods.indexOf(former), 1);
      return done('已删除');
    }),
  );
  platform.on<'setMerchantGoodsShelf'>(
    `PUT ${GOODS}/:id/shelf`,
    asMerchant((merchantId, call) => {
      const goods = goodsOf(merchantId, call);
      if (!goods) return refuse('商品不存在');
      if (call.body.shelf_status === 1 && goods.status !== 2) return refuse('商品尚未通过审核');
      goods.shelf_status = call.body.shelf_status;
      return ok(null);
    }),
  );

  const review = (status: number) => () => {
    for (const goods of assortments.of(DEMONSTRATION_SHOP()).goods) if (goods.status === 1) goods.status = status;
  };
  platform.event(AREA, '待审核的商品全部通过', review(2));
  platform.event(AREA, '待审核的商品全部驳回', review(3));
  platform.event(AREA, `再上架 ${MANY} 件商品`, () => {
    const { goods } = assortments.of(DEMONSTRATION_SHOP());
    const like = goods.find(({ shelf_status }) => shelf_status === 1)!;
    for (let number = 1; number <= MANY; number += 1)
      goods.push({ ...like, id: 9000 + number, goods_name: `酸汤料包 第 ${number} 批` });
  });
}
