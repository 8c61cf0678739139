import type { ShopSettings, ShopSettingsPayload } from '../../../api/account/shopSettings';
import { readFlag, readNumber } from '../../../api/core/fields';
import { readAmount } from '../../../services/formats/money';

/** How the shop shows itself, as it is filled in. */
export interface SettingsDraft {
  avatar: string;
  cover: string;
  hours: string;
  description: string;
  announcement: string;
  pickup: boolean;
  minimum: string;
  radius: string;
}

const RADIUS_UNLESS_SAID = 3;

const numberText = (value: unknown) => String(readNumber(value) ?? '');

/** The shop's picture may stand only in its account. */
export const draftOf = (settings: Partial<ShopSettings>, accountAvatar = ''): SettingsDraft => ({
  avatar: settings.store_avatar || accountAvatar,
  cover: settings.store_cover_image ?? '',
  hours: settings.business_hours ?? '',
  description: settings.description ?? '',
  announcement: settings.announcement ?? '',
  pickup: readFlag(settings.support_pickup),
  minimum: numberText(settings.min_order_amount),
  radius: numberText(settings.delivery_radius_km),
});

export const payloadOf = (draft: SettingsDraft): ShopSettingsPayload => ({
  store_avatar: draft.avatar || null,
  store_cover_image: draft.cover || null,
  business_hours: draft.hours || null,
  description: draft.description || null,
  announcement: draft.announcement || null,
  support_pickup: draft.pickup,
  min_order_amount: readAmount(draft.minimum),
  // An explicit 0 means that the shop doesn't deliver.
  delivery_radius_km: /\d/.test(draft.radius) ? readAmount(draft.radius) : RADIUS_UNLESS_SAID,
});

/** Whether the platform would be told anything new. */
export const areSame = (one: SettingsDraft, other: SettingsDraft): boolean =>
  JSON.stringify(payloadOf(one)) === JSON.stringify(payloadOf(other));

/** What was applied for, and the settings that it was to replace. */
export interface Applied {
  draft: SettingsDraft;
  over: SettingsDraft;
}

/**
 * What the form stands over. What was applied for stays while it is reviewed and after a refusal, so that it can be
 * mended; as soon as other settings hold, these count.
 */
export const baseOf = (now: SettingsDraft, applied?: Applied): SettingsDraft =>
  applied && areSame(applied.over, now) ? applied.draft : now;
