/*
 * Serves a fixed library of public pictures to everybody, and to each shop owner a collection of
 * uploaded and favorited pictures. The library is parsed once, when the module loads. A collection
 * is filled with samples on its first use and then changed in place, so the handlers must all work
 * on the array in the map. Access to a collection goes through one wrapper that checks the owner
 * first.
 */
import type { MyMaterial, PublicMaterial } from '../../../src/api/mall/materials';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import type { Subject } from '../../pictures/draw';
import { pictureUrl } from '../../pictures/urls';
import { findShopByOwner } from '../../shops/shopList';
import { findGoodsCategoryName } from '../categories';

/** Fields of each line: title | picture | category | labels. */
const PUBLIC_MATERIALS = `
拿铁拉花|coffee|3|俯拍 暖色
草莓奶油蛋糕|cake|5|下午茶
奶茶暖色|milkTea|4|夏日
鲜切水果拼盘|fruit|2|夏日
牛肉粉俯拍|noodles|1|俯拍
牛肉汉堡|burger|1|快餐
小笼包出笼|steamer|1|早餐
鸳鸯火锅|hotpot|1|聚会
`
  .trim()
  .split('\n')
  .map((line, index) => {
    // The first line becomes id 1 with category 3, named 咖啡甜点. The labels stay one string,
    // separated by spaces.
    const [title, subject, category, extra_info] = line.split('|');
    return {
      id: index + 1,
      title,
      image_url: pictureUrl(subject as Subject, `material-${index}`),
      category_id: Number(category),
      category_name: findGoodsCategoryName(Number(category)),
      extra_info,
    };
  }) satisfies (PublicMaterial & { category_id: number })[];

const MY_MATERIALS_PATH = '/product/my-materials';

/** Adds the endpoints for pictures of products: a public library, and each merchant's own collection. */
export function addMaterialEndpoints(server: LocalServer): void {
  const byShop = new Map<string, MyMaterial[]>();
  // Shared by all shops; the first added material gets 501, above the sample ids 401, 402, 411 and
  // 412.
  let lastId = 500;

  server.addEndpoint<'getPublicMaterials'>('GET /product/public-materials', ({ query }) =>
    ok(
      paginate(
        PUBLIC_MATERIALS.filter(({ category_id }) => !query.category_id || String(category_id) === query.category_id),
        query,
      ),
    ),
  );

  const ofShop = (merchantId: string) => {
    if (!byShop.has(merchantId)) {
      // Takes the first and third public materials, so the favorited samples point to the public
      // ids 1 and 3.
      const [latte, , tea] = PUBLIC_MATERIALS;
      byShop.set(merchantId, [
        ...(['coffee', 'cake'] as const).map((subject, index) => ({
          id: 401 + index,
          type: 'uploaded' as const,
          image_url: pictureUrl(subject, `own-${index}`),
          title: '',
        })),
        ...[latte!, tea!].map(({ id, image_url, title }, index) => ({
          id: 411 + index,
          type: 'favorited' as const,
          image_url,
          title,
          public_material_id: id,
        })),
      ]);
    }
    return byShop.get(merchantId)!;
  };

  const requireOwnShop = <Result>(work: (own: MyMaterial[], request: RoutedRequest) => Result) =>
    requireSignIn((request) => {
      // `user_id` carries the id of the shop, in the query or else in the body. If both lack it,
      // the text 'undefined' matches no shop.
      const merchantId = String(request.query.user_id ?? request.body?.user_id);
      const shop = findShopByOwner(request.user.profile.uuid);
      // The collection is created only after this check, so a refused request leaves no entry in
      // the map.
      return shop && String(shop.id) === merchantId ? work(ofShop(merchantId), request) : refuse('商家信息不符');
    });
  const remove = (own: MyMaterial[], isGone: (material: MyMaterial) => boolean) => {
    const place = own.findIndex(isGone);
    // Without this check, `splice(-1, 1)` would delete the last material.
    if (place < 0) return refuse('素材不存在');
    own.splice(place, 1);
    return okWithMessage('已删除');
  };

  server.addEndpoint<'getMyMaterials'>(
    `GET ${MY_MATERIALS_PATH}`,
    requireOwnShop((own, { query }) =>
      ok(
        paginate(
          own.filter(({ type }) => query.type === 'all' || type === query.type),
          query,
        ),
      ),
    ),
  );
  server.addEndpoint<'addMyMaterial'>(
    `POST ${MY_MATERIALS_PATH}`,
    requireOwnShop((own, { body: { type, image_url, title, extra_info, public_material_id } }) => {
      // Only favorited materials count as held. Public material 1 is held from the start through
      // sample 411, so favoriting it again is refused, while uploads are not limited.
      const isHeld = own.some((each) => each.type === 'favorited' && each.public_material_id === public_material_id);
      if (type === 'favorited' && isHeld) return refuse('已收藏过该素材');
      own.unshift({ id: (lastId += 1), type, image_url, title, extra_info, public_material_id });
      return okWithMessage('已添加');
    }),
  );
  // The `:id` route below has the same shape as this path, so a router that takes the first match
  // needs this one ahead of it.
  server.addEndpoint<'deleteMyMaterialByPublic'>(
    `DELETE ${MY_MATERIALS_PATH}/by-public`,
    requireOwnShop((own, { query }) =>
      remove(own, (each) => String(each.public_material_id) === query.public_material_id),
    ),
  );
  server.addEndpoint<'deleteMyMaterial'>(
    `DELETE ${MY_MATERIALS_PATH}/:id`,
    requireOwnShop((own, { params }) => remove(own, ({ id }) => String(id) === params.id)),
  );
}
