import type { TalentProduct, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { formatCampaignPrice } from './groupBuyTexts';
import { readOptionalNumber, readOptionalText, readPositiveId } from './readOrderFields';

/**
 * `groupBuy` (拼团): several users buy together at a lower price. `cutOne` (砍一刀): friends help the user to lower the
 * price.
 */
export type CampaignVariant = 'groupBuy' | 'cutOne';

export const talentProductFromApi = (row: TalentProduct): TalentProduct => ({
  id: readPositiveId(row.id) ?? 0,
  title: readText(row.title),
  description: readOptionalText(row.description),
  detail_content: readOptionalText(row.detail_content),
  cover_image: readText(row.cover_image),
  cover_images: Array.isArray(row.cover_images) ? row.cover_images : undefined,
  specs: Array.isArray(row.specs) ? readRows(row.specs) : undefined,
  price_from: readOptionalNumber(row.price_from),
  group_price: readOptionalNumber(row.group_price),
  target_price: readOptionalNumber(row.target_price),
  original_price: readNumber(row.original_price) ?? Number.NaN,
  group_count: readOptionalNumber(row.group_count),
  target_help_heads: readOptionalNumber(row.target_help_heads),
});

export const getCoverImageUrls = ({ cover_images, cover_image }: TalentProduct): string[] =>
  cover_images?.length ? cover_images : [cover_image];

/** Returns the variants of a product. A product without variants is returned as its only variant. */
export const getProductSpecs = ({ specs, ...product }: TalentProduct): TalentProductSpec[] =>
  specs?.length ? specs : [{ ...product, name: '默认' }];

export const isSoldOut = ({ stock }: Pick<TalentProductSpec, 'stock'>): boolean => (readNumber(stock) ?? 1) < 1;

const getCampaignPrice = (variant: CampaignVariant, priced: TalentProduct | TalentProductSpec): number | null =>
  readNumber(variant === 'groupBuy' ? priced.group_price : priced.target_price);

const formatOriginalPrice = ({ original_price }: Pick<TalentProductSpec, 'original_price'>) =>
  `原价¥${formatCampaignPrice(original_price)}`;

const formatTargetPrice = (target: number | null, priced: Pick<TalentProductSpec, 'original_price'>) =>
  `${target === 0 ? '砍到0元' : `目标¥${formatCampaignPrice(target)}`} · ${formatOriginalPrice(priced)}`;

/** Returns the price of a variant, and how many are left if the stock is limited. */
export function formatSpecPriceAndStock(variant: CampaignVariant, spec: TalentProductSpec): string {
  const price = getCampaignPrice(variant, spec);
  const stock = readNumber(spec.stock);
  const left = isSoldOut(spec) ? ' · 已售罄' : stock === null ? '' : ` · 剩余${stock}`;
  return (
    (variant === 'groupBuy'
      ? `拼团¥${formatCampaignPrice(price)} · ${formatOriginalPrice(spec)}`
      : formatTargetPrice(price, spec)) + left
  );
}

/** Returns the price of a product. On the page of the product, the text also tells how many users a group needs. */
export function formatProductPrice(variant: CampaignVariant, product: TalentProduct, isProductPage = false): string {
  const specs = product.specs ?? [];
  const groupSize = isProductPage ? ` · ${product.group_count ?? '—'}人成团` : '';
  if (specs.length < 2) {
    const price = getCampaignPrice(variant, product);
    if (variant === 'cutOne') return formatTargetPrice(price, product);
    return `¥${formatCampaignPrice(price)} 拼团价 · ${formatOriginalPrice(product)}${groupSize}`;
  }
  const prices = specs.map((spec) => getCampaignPrice(variant, spec)).filter((price) => price !== null);
  const from = product.price_from ?? Math.min(...prices);
  if (variant === 'cutOne') {
    return from === 0
      ? `含0元砍成档 · 原价多档 · ${specs.length}种规格`
      : `目标¥${formatCampaignPrice(from)}起 · 多规格`;
  }
  return from === Math.max(...prices)
    ? `¥${formatCampaignPrice(from)} 拼团价 · ${formatOriginalPrice(product)} · ${specs.length}种规格`
    : `¥${formatCampaignPrice(from)}起 拼团 · 多规格${groupSize}`;
}

const DEFAULT_HELP_HEADS = 10;
const MAX_HELP_HEADS = 500;

/**
 * Returns how many heads (人头) a bargain needs to succeed for certain. The help of one friend may count as several
 * heads.
 */
export const getTargetHelpHeads = ({ target_help_heads }: TalentProduct): number =>
  Math.min(MAX_HELP_HEADS, Math.max(1, Math.floor(readNumber(target_help_heads) ?? DEFAULT_HELP_HEADS)));
