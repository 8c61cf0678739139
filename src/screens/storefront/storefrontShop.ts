import { readNumber, readRows, readText, readTexts } from '../../api/core/fields';
import type { Routes } from '../../services/navigation/routes';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';
import type { ShopSummary } from '../../services/shops/shop';

export interface StorefrontShop extends Pick<
  ShopSummary,
  'name' | 'rating' | 'distance' | 'sales' | 'image' | 'isGold'
> {
  /** The merchant's id, or an empty text if the shop is unknown. */
  id: string;
}

/** A certificate of the shop. If there is no photo of it, only its name is shown. */
export interface StorefrontCertificate {
  name: string;
  url?: string;
}

export interface StorefrontShopSettings {
  coverImage: string;
  /** Undefined if the merchant hasn't chosen yet. */
  supportPickup?: boolean;
  /** Minimum price of an order that is delivered, in yuan. */
  minOrderAmount: number;
  businessHours: string;
  deliveryRadiusKm: number;
  certificates: StorefrontCertificate[];
  /** Photos, grouped by what they show, such as 门头照 (storefront). */
  photos: { title: string; uris: string[] }[];
}

type Params = Partial<NonNullable<Routes['ShopDetail']>>;

/** Links and banners also open this page, so any value may be missing. Without a shop, returns a sample. */
export function parseShopOrSample({ shop, shopId }: Params): StorefrontShop {
  if (!shop) return { ...SAMPLE_SHOP, id: readText(shopId) };
  return {
    id: readText(shop.id) || readText(shopId),
    name: readText(shop.name),
    rating: readNumber(shop.rating) ?? 0,
    distance: readNumber(shop.distance) ?? 0,
    sales: readNumber(shop.sales) ?? 0,
    image: readText(shop.image),
    isGold: Boolean(shop.isGold),
  };
}

const SAMPLE_SHOP = {
  name: '示例水果店',
  rating: 4.8,
  distance: 1.2,
  sales: 1234,
  image: getPlaceholderImageUrl(4),
  isGold: true,
};

export function parseShopSettings({ shopSettings: settings }: Params): StorefrontShopSettings {
  const photos = [
    { title: '门头照', uris: readTexts(settings?.storefront_images) },
    { title: '店内照', uris: readTexts(settings?.interior_images) },
    { title: '收银台照', uris: readTexts(settings?.cashier_images) },
  ];
  return {
    coverImage: readText(settings?.store_cover_image),
    supportPickup: typeof settings?.support_pickup === 'boolean' ? settings.support_pickup : undefined,
    minOrderAmount: readNumber(settings?.min_order_amount) ?? 0,
    businessHours: readText(settings?.business_hours),
    deliveryRadiusKm: readNumber(settings?.delivery_radius_km) ?? 0,
    certificates: readRows(settings?.store_certificates).map(({ name, url }) => ({
      name: readText(name),
      url: readText(url),
    })),
    photos: photos.filter(({ uris }) => uris.length > 0),
  };
}
