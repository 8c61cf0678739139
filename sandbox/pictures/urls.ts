import type { Subject } from './draw';

/** Addresses of pictures that the platform draws when they are asked for (see index.ts). */

/** A dish or a thing; another `seed` gives another picture of it. */
export const pictureOf = (subject: Subject, seed: string | number = 1) => `/pictures/${subject}/${seed}.svg`;

/** The face of a person, by anything that tells people apart, and by their gender where the profile names it. */
export const portraitOf = (seed: string, gender?: string) =>
  `/pictures/${gender || 'people'}/${encodeURIComponent(seed)}.svg`;

export const shopPhotoOf = (room: 'storefront' | 'interior' | 'counter', shopName: string) =>
  `/pictures/${room}/${encodeURIComponent(shopName)}.svg`;

export const bankCardPhotoOf = (side: 'front' | 'back') => `/pictures/bankCard/${side}.svg`;

export const bannerOf = (name: string) => `/pictures/banner/${name}.svg`;

/** A paper that somebody has photographed. */
export const paperOf = (kind: 'licence' | 'permit' | 'id-front' | 'id-back' | 'card-front' | 'card-back') =>
  `/pictures/documents/${kind}.svg`;
