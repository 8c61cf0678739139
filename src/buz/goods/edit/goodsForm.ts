import { optionalText, readFlag, readNumber, readText, readTexts, type Id } from '../../../api/core/fields';
import type { MerchantGoods, MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { Check } from '../../../hooks/useFieldErrors';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import { readAmount } from '../../../services/formats/money';
import { DRAFT, percentOf } from '../goodsItem';

/** What stands in a draft for what its merchant has yet to fill in: the platform takes none without. */
const UNNAMED = '未命名商品';
const UNPRICED = 0.01;

export const EMPTY = {
  goods_name: '',
  category_id: undefined as number | undefined,
  category_name: '',
  /** Yuan */
  original_price: '',
  price: '',
  /** Percent */
  profit_rate: '',
  stock_quantity: '',
  description: '',
  images: [] as string[],
  spec: '',
  unit: '',
  limit_buy_quantity: '',
  min_buy_quantity: '',
  weight: '',
  shelf_life_days: '',
  freshness_desc: '',
  supplier: '',
  support_pickup: false,
  support_instant_delivery: false,
  estimated_delivery_time: '',
  delivery_range: '',
  detail_content: '',
  custom_menu_id: '' as Id,
};

export type GoodsForm = typeof EMPTY;

/** Without the zeros that the platform writes behind a decimal. */
const figure = (value: unknown) => readText(readNumber(value));

/** An article as it is stored, to go on with. What only stands in for an empty field is shown as one. */
export function formOf(goods: MerchantGoods): GoodsForm {
  const isDraft = readNumber(goods.status) === DRAFT;
  const name = readText(goods.goods_name);
  const price = readNumber(goods.price);
  const before = readNumber(goods.original_price);
  const stock = readNumber(goods.stock_quantity);
  const images = readTexts(goods.images);
  const cover = readText(goods.cover_image);
  return {
    goods_name: isDraft && name === UNNAMED ? '' : name,
    category_id: readNumber(goods.category_id) ?? undefined,
    category_name: readText(goods.category_name),
    original_price: isDraft && before === UNPRICED ? '' : figure(before),
    price: isDraft && price === UNPRICED ? '' : figure(price),
    profit_rate: readText(percentOf(goods.profit_rate) || ''),
    stock_quantity: stock !== null && stock >= 0 ? String(stock) : '',
    description: readText(goods.description),
    images: images.length === 0 && cover ? [cover] : images,
    spec: readText(goods.spec),
    unit: readText(goods.unit),
    limit_buy_quantity: figure(goods.limit_buy_quantity),
    min_buy_quantity: figure(goods.min_buy_quantity),
    weight: figure(goods.weight),
    shelf_life_days: figure(goods.shelf_life_days),
    freshness_desc: readText(goods.freshness_desc),
    supplier: readText(goods.supplier),
    support_pickup: readFlag(goods.support_pickup),
    support_instant_delivery: readFlag(goods.support_instant_delivery),
    estimated_delivery_time: readText(goods.estimated_delivery_time),
    delivery_range: figure(goods.delivery_range),
    detail_content: readText(goods.detail_content),
    custom_menu_id: readText(goods.custom_menu_id),
  };
}

/** What keeps an article from being reviewed. A draft may lack anything. */
export function checksOf({ goods_name, price, profit_rate }: GoodsForm): Check<GoodsForm>[] {
  const percent = readNumber(profit_rate);
  const isRateWrong = profit_rate !== '' && (percent === null || percent < 5 || percent > 25);
  return [
    [!goods_name.trim() && '请输入商品名称', 'goods_name'],
    [readAmount(price) <= 0 && '请输入有效的折扣价', 'price'],
    [isRateWrong && '让利积分比例需在 5%～25% 之间', 'profit_rate'],
  ];
}

/** Nothing costs more reduced than before: the former price rises with the present one, and stays when that falls. */
export const formerPrice = ({ original_price, price }: Pick<GoodsForm, 'original_price' | 'price'>): string =>
  original_price && readAmount(original_price) < readAmount(price) ? price : original_price;

const atLeast = (least: number, text: string) => {
  const number = readNumber(text);
  return number !== null && number >= least ? number : undefined;
};

/** Every field is named, also one that is empty. */
type WholeDraft = { [Name in keyof Required<MerchantGoodsDraft>]: MerchantGoodsDraft[Name] };

/** All of the article: the platform drops what is left out. */
export function draftOf(form: GoodsForm, merchant_id: Id, as_draft: boolean): WholeDraft {
  const price = readAmount(form.price) || UNPRICED;
  return {
    merchant_id,
    goods_name: form.goods_name.trim() || UNNAMED,
    category_id: form.category_id,
    original_price: readNumber(formerPrice(form)) ?? price,
    price,
    // A fraction of at most four decimals, whatever binary numbers make of the division.
    profit_rate: Number((readAmount(form.profit_rate) / 100).toFixed(4)),
    stock_quantity: atLeast(0, form.stock_quantity) ?? -1,
    description: optionalText(form.description),
    images: form.images.length > 0 ? form.images : undefined,
    spec: optionalText(form.spec),
    unit: optionalText(form.unit),
    limit_buy_quantity: atLeast(0, form.limit_buy_quantity),
    min_buy_quantity: atLeast(1, form.min_buy_quantity),
    weight: atLeast(0, form.weight),
    shelf_life_days: atLeast(0, form.shelf_life_days),
    freshness_desc: optionalText(form.freshness_desc),
    supplier: optionalText(form.supplier),
    support_pickup: form.support_pickup,
    support_instant_delivery: form.support_instant_delivery,
    estimated_delivery_time: optionalText(form.estimated_delivery_time),
    delivery_range: atLeast(0, form.delivery_range),
    detail_content: optionalText(form.detail_content),
    custom_menu_id: form.custom_menu_id === '' ? undefined : form.custom_menu_id,
    as_draft,
  };
}

/** The same for two that the platform has just so. Nothing, none and 0 are the same to it. */
export const versionOf = ({ custom_menu_id, as_draft = false, ...goods }: MerchantGoodsDraft): string =>
  digestOf(JSON.stringify([readText(custom_menu_id), as_draft, goods], (_name, value: unknown) => value || undefined));

export const storedVersionOf = (
  stored: MerchantGoods,
  { merchant_id, as_draft = false }: Pick<MerchantGoodsDraft, 'merchant_id' | 'as_draft'>,
) => versionOf(draftOf(formOf(stored), merchant_id, as_draft));
