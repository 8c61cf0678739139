import type { Subject } from './draw';

/** URLs of pictures that the local server draws when the app requests them. */

/** Returns the URL for a picture of a dish or a product. Another `seed` gives another picture. */
export const pictureUrl = (subject: Subject, seed: string | number = 1) => `/pictures/${subject}/${seed}.svg`;

/** Returns the URL for the portrait of a user, by name or id. Without `gender`, any haircut is possible. */
export const portraitUrl = (seed: string, gender?: string) =>
  `/pictures/${gender || 'people'}/${encodeURIComponent(seed)}.svg`;

export const shopPhotoUrl = (room: 'storefront' | 'interior' | 'counter', shopName: string) =>
  `/pictures/${room}/${encodeURIComponent(shopName)}.svg`;

export const bankCardPhotoUrl = (side: 'front' | 'back') => `/pictures/bankCard/${side}.svg`;

export const bannerUrl = (name: string) => `/pictures/banner/${name}.svg`;

export const documentPhotoUrl = (kind: 'licence' | 'permit' | 'id-front' | 'id-back' | 'card-front' | 'card-back') =>
  `/pictures/documents/${kind}.svg`;
