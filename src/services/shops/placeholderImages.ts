import { SHOP_PLACEHOLDER_IMAGE_BASE } from '../../config/settings';

const IMAGE_COUNT = 120;

/** Returns the URL of one of the 120 images on the server for samples, and for shops and products without an image. */
export const getPlaceholderImageUrl = (number: number) => `${SHOP_PLACEHOLDER_IMAGE_BASE}/game-avatar/${number}.jpeg`;

/** Always returns the same image for the same id. Increase `index` to get further images. */
export const pickPlaceholderImageUrl = (id: string, index = 0) =>
  getPlaceholderImageUrl((([...id].reduce((sum, sign) => sum + sign.charCodeAt(0), 0) + index) % IMAGE_COUNT) + 1);
