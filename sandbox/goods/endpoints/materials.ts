import type { MyMaterial, PublicMaterial } from '../../../src/api/mall/materials';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import type { Subject } from '../../pictures/draw';
import { pictureOf } from '../../pictures/urls';
import { shopOwnedBy } from '../../shops/shopList';
import { goodsCategoryName } from '../categories';

/** title | picture | category | labels */
const PUBLIC = `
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
    const [title, subject, category, extra_info] = line.split('|');
    return {
      id: index + 1,
      title,
      image_url: pictureOf(subject as Subject, `material-${index}`),
      category_id: Number(category),
      category_name: goodsCategoryName(Number(category)),
      extra_info,
    };
  }) satisfies (PublicMaterial & { category_id: number })[];

const MINE = '/product/my-materials';

/** Pictures for goods: the platform's, and what each merchant keeps. */
export function materials(platform: Platform): void {
  const byShop = new Map<string, MyMaterial[]>();
  let lastId = 500;

  platform.on<'getPublicMaterials'>('GET /product/public-materials', ({ query }) =>
    ok(
      page(
        PUBLIC.filter(({ category_id }) => !query.category_id || String(category_id) === query.category_id),
        query,
      ),
    ),
  );

  const ofShop = (merchantId: string) => {
    if (!byShop.has(merchantId)) {
      const [latte, , tea] = PUBLIC;
      byShop.set(merchantId, [
        ...(['coffee', 'cake'] as const).map((subject, index) => ({
          id: 401 + index,
          type: 'uploaded' as const,
          image_url: pictureOf(subject, `own-${index}`),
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

  const asOwner = <Result>(work: (own: MyMaterial[], call: Call) => Result) =>
    signedIn((call) => {
      const named = String(call.query.user_id ?? call.body?.user_id);
      const shop = shopOwnedBy(call.person.profile.uuid);
      return shop && String(shop.id) === named ? work(ofShop(named), call) : refuse('商家信息不符');
    });
  const remove = (own: MyMaterial[], isGone: (material: MyMaterial) => boolean) => {
    const place = own.findIndex(isGone);
    if (place < 0) return refuse('素材不存在');
    own.splice(place, 1);
    return done('已删除');
  };

  platform.on<'getMyMaterials'>(
    `GET ${MINE}`,
    asOwner((own, { query }) =>
      ok(
        page(
          own.filter(({ type }) => query.type === 'all' || type === query.type),
          query,
        ),
      ),
    ),
  );
  platform.on<'addMyMaterial'>(
    `POST ${MINE}`,
    asOwner((own, { body: { type, image_url, title, extra_info, public_material_id } }) => {
      const isHeld = own.some((each) => each.type === 'favorited' && each.public_material_id === public_material_id);
      if (type === 'favorited' && isHeld) return refuse('已收藏过该素材');
      own.unshift({ id: (lastId += 1), type, image_url, title, extra_info, public_material_id });
      return done('已添加');
    }),
  );
  platform.on<'deleteMyMaterialByPublic'>(
    `DELETE ${MINE}/by-public`,
    asOwner((own, { query }) => remove(own, (each) => String(each.public_material_id) === query.public_material_id)),
  );
  platform.on<'deleteMyMaterial'>(
    `DELETE ${MINE}/:id`,
    asOwner((own, { params }) => remove(own, ({ id }) => String(id) === params.id)),
  );
}
