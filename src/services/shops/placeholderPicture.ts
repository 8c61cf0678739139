import { SHOP_PLACEHOLDER_IMAGE_BASE } from '../../config/settings';

const PICTURES = 120;

/** One of the 120 pictures that the platform keeps for samples, and for shops and goods without one of their own. */
export const placeholderPicture = (number: number) => `${SHOP_PLACEHOLDER_IMAGE_BASE}/game-avatar/${number}.jpeg`;

/** Always the same for the same id; further ones by their index. */
export const placeholderOf = (id: string, index = 0) =>
  placeholderPicture((([...id].reduce((sum, sign) => sum + sign.charCodeAt(0), 0) + index) % PICTURES) + 1);
