import type { TalentProduct, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { priceText } from './groupBuyWords';
import { idIn, numberIn, textIn } from './orderRow';

/** Buying together, or bringing a price down. */
export type CampaignVariant = 'groupBuy' | 'cutOne';

export const talentProductFromApi = (row: TalentProduct): TalentProduct => ({
  id: idIn(row.id) ?? 0,
  title: readText(row.title),
  description: textIn(row.description),
  detail_content: textIn(row.detail_content),
  cover_image: readText(row.cover_image),
  cover_images: Array.isArray(row.cover_images) ? row.cover_images : undefined,
  specs: Array.isArray(row.specs) ? readRows(row.specs) : undefined,
  price_from: numberIn(row.price_from),
  group_price: numberIn(row.group_price),
  target_price: numberIn(row.target_price),
  original_price: readNumber(row.original_price) ?? Number.NaN,
  group_count: numberIn(row.group_count),
  target_help_heads: numberIn(row.target_help_heads),
});

export const coversOf = ({ cover_images, cover_image }: TalentProduct): string[] =>
  cover_images?.length ? cover_images : [cover_image];

/** A product without specs counts as one. */
export const specsOf = ({ specs, ...product }: TalentProduct): TalentProductSpec[] =>
  specs?.length ? specs : [{ ...product, name: '默认' }];

export const isSoldOut = ({ stock }: Pick<TalentProductSpec, 'stock'>): boolean => (readNumber(stock) ?? 1) < 1;

const priceIn = (variant: CampaignVariant, priced: TalentProduct | TalentProductSpec): number | null =>
  readNumber(variant === 'groupBuy' ? priced.group_price : priced.target_price);

const originalOf = ({ original_price }: Pick<TalentProductSpec, 'original_price'>) =>
  `原价¥${priceText(original_price)}`;

const targetLine = (target: number | null, priced: Pick<TalentProductSpec, 'original_price'>) =>
  `${target === 0 ? '砍到0元' : `目标¥${priceText(target)}`} · ${originalOf(priced)}`;

/** What a spec costs, and how many are left where that is limited. */
export function specPriceLine(variant: CampaignVariant, spec: TalentProductSpec): string {
  const price = priceIn(variant, spec);
  const stock = readNumber(spec.stock);
  const left = isSoldOut(spec) ? ' · 已售罄' : stock === null ? '' : ` · 剩余${stock}`;
  return (variant === 'groupBuy' ? `拼团¥${priceText(price)} · ${originalOf(spec)}` : targetLine(price, spec)) + left;
}

/** What a product costs in a campaign; its own page also tells how many a group takes. */
export function productPriceLine(variant: CampaignVariant, product: TalentProduct, onItsPage = false): string {
  const specs = product.specs ?? [];
  const groupSize = onItsPage ? ` · ${product.group_count ?? '—'}人成团` : '';
  if (specs.length < 2) {
    const price = priceIn(variant, product);
    if (variant === 'cutOne') return targetLine(price, product);
    return `¥${priceText(price)} 拼团价 · ${originalOf(product)}${groupSize}`;
  }
  const prices = specs.map((spec) => priceIn(variant, spec)).filter((price) => price !== null);
  const from = product.price_from ?? Math.min(...prices);
  if (variant === 'cutOne') {
    return from === 0 ? `含0元砍成档 · 原价多档 · ${specs.length}种规格` : `目标¥${priceText(from)}起 · 多规格`;
  }
  return from === Math.max(...prices)
    ? `¥${priceText(from)} 拼团价 · ${originalOf(product)} · ${specs.length}种规格`
    : `¥${priceText(from)}起 拼团 · 多规格${groupSize}`;
}

const USUAL_HEADS = 10;
const MOST_HEADS = 500;

/** Friends whose help makes a bargain sure. */
export const headsWantedFor = ({ target_help_heads }: TalentProduct): number =>
  Math.min(MOST_HEADS, Math.max(1, Math.floor(readNumber(target_help_heads) ?? USUAL_HEADS)));
