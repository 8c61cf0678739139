import type { CallTable } from './CallTable';

const goods = {
  merchant_id: 7,
  goods_name: '牛肉面',
  original_price: 18,
  price: 15,
  profit_rate: 0.05,
  stock_quantity: -1,
  support_pickup: true,
  support_instant_delivery: false,
};

const order = {
  merchant_id: 7,
  receiver_name: '林晓雨',
  receiver_phone: '13800000001',
  receiver_address: '花果园 1 号',
  order_no: 'T1',
  cart_item_ids: [3],
  payment_method: 'alipay',
};

/** Expected requests of the functions for the mall. Most product data is public, so the app sends no token for it. */
export const mallCalls = {
  addMerchantGoods: [[goods], 'POST mall/product/merchant/goods', goods],
  updateMerchantGoods: [[4, goods], 'PUT mall/product/merchant/goods/4', goods],
  deleteMerchantGoods: [[4, 7], 'DELETE mall/product/merchant/goods/4?merchant_id=7'],
  getMerchantGoodsDetail: [[4, 7], 'GET mall/product/merchant/goods/4?merchant_id=7'],
  getMerchantGoodsList: [[{ merchant_id: 7 }], 'GET mall/product/merchant/goods?merchant_id=7'],
  setMerchantGoodsShelf: [
    [4, { merchant_id: 7, shelf_status: 0 }],
    'PUT mall/product/merchant/goods/4/shelf',
    { merchant_id: 7, shelf_status: 0 },
  ],

  getGoodsCategories: [[], 'GET mall/product/goods-categories without token'],
  getGoodsCategoriesForShop: [[2], 'GET mall/product/goods-categories-for-shop?shop_category_id=2 without token'],
  getShopCategories: [[], 'GET mall/product/shop-categories without token'],
  getShopCategoryDeposit: [[2], 'GET mall/product/shop-category-deposit?category_id=2 without token'],
  getShopCategoryQualifications: [
    [[2, 21]],
    'GET mall/product/shop-category-qualifications?category_ids=2,21 without token',
  ],

  getMerchantMallCategories: [[], 'GET mall/product/merchant-mall/categories without token'],
  getMerchantMallGoods: [
    [{ page: 1, pageSize: 100 }],
    'GET mall/product/merchant-mall/goods?page=1&pageSize=100 without token',
  ],
  getMerchantMallGoodsDetail: [[4], 'GET mall/product/merchant-mall/goods/4 without token'],
  addMerchantMallCart: [
    [7, 4, undefined, 0, ''],
    'POST mall/product/merchant-mall/cart',
    { merchant_id: 7, goods_id: 4, quantity: 1, sku_id: 0 },
  ],
  getMerchantMallCart: [[7], 'GET mall/product/merchant-mall/cart?merchant_id=7'],
  updateMerchantMallCartItem: [[3, 7, 2], 'PUT mall/product/merchant-mall/cart/3', { merchant_id: 7, quantity: 2 }],
  removeMerchantMallCartItem: [[3, 7], 'DELETE mall/product/merchant-mall/cart/3?merchant_id=7'],
  createMerchantMallOrder: [[order], 'POST mall/product/merchant-mall/order', order],
  getMerchantMallOrders: [
    [{ merchant_id: 7, status: undefined, page: 1, pageSize: 20 }],
    'GET mall/product/merchant-mall/orders?merchant_id=7&page=1&pageSize=20',
  ],
  getMerchantMallOrderDetail: [[9, 7], 'GET mall/product/merchant-mall/orders/9?merchant_id=7'],
  confirmMerchantMallOrderReceipt: [
    [9, 7],
    'POST mall/product/merchant-mall/orders/9/confirm-receipt?merchant_id=7',
    {},
  ],
  requestMerchantMallOrderRefund: [
    [9, { merchant_id: 7, reason: '' }],
    'POST mall/product/merchant-mall/orders/9/refund/request',
    { merchant_id: 7 },
  ],

  getMyMaterials: [[{ user_id: 7 }], 'GET mall/product/my-materials?user_id=7&type=all&page=1&pageSize=100'],
  addMyMaterial: [
    [{ user_id: 7, type: 'uploaded', image_url: 'a.jpg', public_material_id: 5 }],
    'POST mall/product/my-materials',
    { user_id: 7, type: 'uploaded', image_url: 'a.jpg', title: '', extra_info: null },
  ],
  deleteMyMaterial: [[4, ''], 'DELETE mall/product/my-materials/4'],
  deleteMyMaterialByPublic: [[7, 5], 'DELETE mall/product/my-materials/by-public?user_id=7&public_material_id=5'],
  getPublicMaterials: [[{ category_id: 0 }], 'GET mall/product/public-materials?page=1&pageSize=50 without token'],

  getShopGoodsCategoriesForDisplay: [[7], 'GET mall/product/merchant-mall/categories?merchant_id=7 without token'],
  getShopGoodsForDisplay: [
    [{ merchant_id: 7, custom_menu_id: '' }],
    'GET mall/product/merchant-mall/goods?merchant_id=7 without token',
  ],
} satisfies Partial<CallTable>;
