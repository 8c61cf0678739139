import { optionalText, readFlag, readNumber, readText, readTexts, type Id } from '../../../api/core/fields';
import type { MerchantGoods, MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { Check } from '../../../hooks/useFieldErrors';
import { digestOf } from '../../../services/exactlyOnce/digestOf';
import { parseAmount } from '../../../services/formats/money';
import { DRAFT, toPercent } from '../goodsItem';

/** The server requires a name and a price. Drafts get these values if the merchant has left them empty. */
const PLACEHOLDER_NAME = '未命名商品';
const PLACEHOLDER_PRICE = 0.01;

export const EMPTY_GOODS_FORM = {
  goods_name: '',
  category_id: undefined as number | undefined,
  category_name: '',
  /** In yuan. */
  original_price: '',
  price: '',
  /** In percent. */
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

export type GoodsForm = typeof EMPTY_GOODS_FORM;

/** Removes trailing zeros: the server sends "28.00", and the form shows "28". */
const formatPlainNumber = (value: unknown) => readText(readNumber(value));

/** Converts a stored product into form values. The placeholders of a draft become empty fields again. */
export function toGoodsForm(goods: MerchantGoods): GoodsForm {
  const isDraft = readNumber(goods.status) === DRAFT;
  const name = readText(goods.goods_name);
  const price = readNumber(goods.price);
  const before = readNumber(goods.original_price);
  const stock = readNumber(goods.stock_quantity);
  const images = readTexts(goods.images);
  const cover = readText(goods.cover_image);
  return {
    goods_name: isDraft && name === PLACEHOLDER_NAME ? '' : name,
    category_id: readNumber(goods.category_id) ?? undefined,
    category_name: readText(goods.category_name),
    original_price: isDraft && before === PLACEHOLDER_PRICE ? '' : formatPlainNumber(before),
    price: isDraft && price === PLACEHOLDER_PRICE ? '' : formatPlainNumber(price),
    profit_rate: readText(toPercent(goods.profit_rate) || ''),
    stock_quantity: stock !== null && stock >= 0 ? String(stock) : '',
    description: readText(goods.description),
    images: images.length === 0 && cover ? [cover] : images,
    spec: readText(goods.spec),
    unit: readText(goods.unit),
    limit_buy_quantity: formatPlainNumber(goods.limit_buy_quantity),
    min_buy_quantity: formatPlainNumber(goods.min_buy_quantity),
    weight: formatPlainNumber(goods.weight),
    shelf_life_days: formatPlainNumber(goods.shelf_life_days),
    freshness_desc: readText(goods.freshness_desc),
    supplier: readText(goods.supplier),
    support_pickup: readFlag(goods.support_pickup),
    support_instant_delivery: readFlag(goods.support_instant_delivery),
    estimated_delivery_time: readText(goods.estimated_delivery_time),
    delivery_range: formatPlainNumber(goods.delivery_range),
    detail_content: readText(goods.detail_content),
    custom_menu_id: readText(goods.custom_menu_id),
  };
}

/** Returns the checks before a product is submitted for review. Drafts may be incomplete, so they aren't checked. */
export function getGoodsChecks({ goods_name, price, profit_rate }: GoodsForm): Check<GoodsForm>[] {
  const percent = readNumber(profit_rate);
  const isRateWrong = profit_rate !== '' && (percent === null || percent < 5 || percent > 25);
  return [
    [!goods_name.trim() && '请输入商品名称', 'goods_name'],
    [parseAmount(price) <= 0 && '请输入有效的折扣价', 'price'],
    [isRateWrong && '让利积分比例需在 5%～25% 之间', 'profit_rate'],
  ];
}

/** Returns the price before the discount. If the current price is higher, returns the current price instead. */
export const getAdjustedOriginalPrice = ({
  original_price,
  price,
}: Pick<GoodsForm, 'original_price' | 'price'>): string =>
  original_price && parseAmount(original_price) < parseAmount(price) ? price : original_price;

const parseAtLeast = (least: number, text: string) => {
  const number = readNumber(text);
  return number !== null && number >= least ? number : undefined;
};

/** Requires every field, even if its value is undefined, so that none is forgotten. */
type CompleteDraft = { [Name in keyof Required<MerchantGoodsDraft>]: MerchantGoodsDraft[Name] };

/**
 * Converts the form values for the request. The request must include every field, since the server deletes the values
 * of missing fields.
 */
export function toGoodsRequestBody(form: GoodsForm, merchant_id: Id, as_draft: boolean): CompleteDraft {
  const price = parseAmount(form.price) || PLACEHOLDER_PRICE;
  return {
    merchant_id,
    goods_name: form.goods_name.trim() || PLACEHOLDER_NAME,
    category_id: form.category_id,
    original_price: readNumber(getAdjustedOriginalPrice(form)) ?? price,
    price,
    // Rounded to four decimals, to remove floating-point errors.
    profit_rate: Number((parseAmount(form.profit_rate) / 100).toFixed(4)),
    stock_quantity: parseAtLeast(0, form.stock_quantity) ?? -1,
    description: optionalText(form.description),
    images: form.images.length > 0 ? form.images : undefined,
    spec: optionalText(form.spec),
    unit: optionalText(form.unit),
    limit_buy_quantity: parseAtLeast(0, form.limit_buy_quantity),
    min_buy_quantity: parseAtLeast(1, form.min_buy_quantity),
    weight: parseAtLeast(0, form.weight),
    shelf_life_days: parseAtLeast(0, form.shelf_life_days),
    freshness_desc: optionalText(form.freshness_desc),
    supplier: optionalText(form.supplier),
    support_pickup: form.support_pickup,
    support_instant_delivery: form.support_instant_delivery,
    estimated_delivery_time: optionalText(form.estimated_delivery_time),
    delivery_range: parseAtLeast(0, form.delivery_range),
    detail_content: optionalText(form.detail_content),
    custom_menu_id: form.custom_menu_id === '' ? undefined : form.custom_menu_id,
    as_draft,
  };
}

/**
 * Returns the same hash for drafts that the server stores as the same product. Missing values, empty text and 0 are
 * equal.
 */
export const hashGoodsDraft = ({ custom_menu_id, as_draft = false, ...goods }: MerchantGoodsDraft): string =>
  digestOf(JSON.stringify([readText(custom_menu_id), as_draft, goods], (_name, value: unknown) => value || undefined));

export const hashStoredGoods = (
  stored: MerchantGoods,
  { merchant_id, as_draft = false }: Pick<MerchantGoodsDraft, 'merchant_id' | 'as_draft'>,
) => hashGoodsDraft(toGoodsRequestBody(toGoodsForm(stored), merchant_id, as_draft));
