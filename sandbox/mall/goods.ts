import type { MallGoods, TerminalSku } from '../../src/api/mall/merchantMall';
import type { Subject } from '../pictures/draw';
import { pictureUrl } from '../pictures/urls';

export const MALL_CATEGORIES = ['收款码牌', '云音响', '打印耗材', '门店宣传'].map((name, index) => ({
  id: index + 1,
  name,
}));

export interface MallProduct extends Omit<MallGoods, 'image_url'> {
  id: number;
  category: number;
  picture: string;
  /**
   * The format in which the server sends the picture. The format has changed over the years, so the app must read all
   * of these.
   */
  imageFormat?: 'address' | 'json' | 'list' | 'record' | 'path';
  /** Undefined if the stock isn't counted, -1 if it is unlimited. */
  stock?: number;
  detail?: string;
}

const sku = (id: object, price: number | string, stock: number, ...spec: [name: string, value: string][]) => ({
  ...id,
  price,
  stock,
  spec: spec.map(([name, value]) => ({ name, value })),
});

const photo = (subject: Subject, seed: string) => `<p><img src="${pictureUrl(subject, seed)}"></p>`;

/** Creates the products that merchants can buy. Each server needs its own, because orders change their stock. */
export const createProducts = (): MallProduct[] => [
  {
    id: 8001,
    category: 1,
    name: '亚克力收款码牌 台式立牌',
    picture: pictureUrl('codePlate', 'stand'),
    price: 39,
    description: '防水耐磨，付款更快',
    stock: 268,
    is_recommend: 1,
    detail: `${photo('codePlate', 'detail')}<p>码牌与本店绑定，顾客扫码付款，钱直接到账。</p>`,
  },
  {
    id: 8002,
    category: 2,
    name: '云音响 4G版 收款实时播报',
    picture: pictureUrl('speaker', 'cloud'),
    imageFormat: 'json',
    price: '129',
    description: '断网也能收到播报，顾客付款后三秒内响起，收银台不用再看手机。',
    stock: 110,
    is_recommend: 1,
    is_new: 1,
    skus: [
      sku({ id: 9001 }, 129, 86, ['颜色', '深棕'], ['网络', '4G']),
      sku({ id: '9002' }, '139', 24, ['颜色', '米白'], ['网络', '4G']),
      sku({ sku_id: 9003 }, 99, 0, ['颜色', '深棕'], ['网络', 'WiFi']),
    ] as TerminalSku[],
    detail: `${photo('speaker', 'detail')}<p>音响与码牌同时绑定本店，顾客扫码付款，音响立即播报。</p>`,
  },
  {
    id: 8003,
    category: 3,
    name: '云打印机 58mm',
    picture: pictureUrl('printer', 'cloud'),
    imageFormat: 'list',
    price: 269,
    description: '来单自动打印小票',
    stock: 0,
    is_new: 1,
  },
  {
    id: 8004,
    category: 3,
    name: '热敏打印纸 57×50 10卷装',
    picture: pictureUrl('paperRolls', 'ten'),
    imageFormat: 'record',
    price: '19.9',
    description: '清晰耐存',
    stock: 1200,
    skus: [sku({ sku_id: '9011' }, '19.9', 1200, ['规格', '10卷'])] as TerminalSku[],
  },
  {
    id: 8005,
    category: 4,
    name: '门店宣传海报套装 开业、会员日、节日活动通用 含安装胶与展架',
    picture: pictureUrl('codePlate', 'poster'),
    imageFormat: 'path',
    price: 25.5,
    stock: -1,
    // Text instead of the number 1, so the app doesn't mark the product as new.
    is_new: '1',
  },
  { id: 8006, category: 1, name: '收款码贴纸 5张', picture: pictureUrl('codePlate', 'sticker'), price: 6.6 },
];

/** Creates so many products that the list has several pages. */
export const createManyProducts = (): MallProduct[] =>
  Array.from({ length: 120 }, (_, index) => ({
    id: 8101 + index,
    category: 4,
    name: `台卡 ${String(index + 1).padStart(3, '0')} 号`,
    picture: pictureUrl('codePlate', index),
    price: 3 + (index % 7),
    stock: 50,
  }));
