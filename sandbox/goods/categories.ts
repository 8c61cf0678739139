import type { GoodsCategory } from '../../src/api/mall/categories';

/** Product categories on up to three levels, by the category of the shop that sells the products. */
const CATEGORIES_BY_SHOP_CATEGORY: Record<number, GoodsCategory[]> = {
  1: [
    {
      id: 1,
      category_name: '美食',
      children: [
        { id: 11, category_name: '粉面小吃' },
        { id: 12, category_name: '火锅' },
      ],
    },
  ],
  2: [
    {
      id: 3,
      category_name: '咖啡甜点',
      children: [
        {
          id: 31,
          category_name: '咖啡',
          children: [
            { id: 311, category_name: '手冲' },
            { id: 312, category_name: '意式' },
          ],
        },
        { id: 32, category_name: '甜点' },
      ],
    },
    { id: 4, category_name: '奶茶' },
    { id: 5, category_name: '蛋糕面包' },
  ],
  3: [{ id: 2, category_name: '超市生鲜', children: [{ id: 21, category_name: '水果' }] }],
};

/** Returns no categories for shops that sell no products, such as cinemas. */
export const getGoodsCategories = (shopCategory: number): GoodsCategory[] =>
  CATEGORIES_BY_SHOP_CATEGORY[shopCategory] ?? [];

export const goodsCategories: GoodsCategory[] = Object.values(CATEGORIES_BY_SHOP_CATEGORY).flat();

const withChildren = (node: GoodsCategory): GoodsCategory[] => [node, ...(node.children ?? []).flatMap(withChildren)];

export const findGoodsCategoryName = (id?: number) =>
  goodsCategories.flatMap(withChildren).find((node) => node.id === id)?.category_name;
