import type { ShopSettings, ShopSettingsPayload } from '../../../api/account/shopSettings';
import { readFlag, readNumber } from '../../../api/core/fields';
import { parseAmount } from '../../../services/formats/money';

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

const DEFAULT_RADIUS_KM = 3;

const numberText = (value: unknown) => String(readNumber(value) ?? '');

/** Converts the settings into form values. Some shops have their avatar only in the merchant account. */
export const toSettingsDraft = (settings: Partial<ShopSettings>, accountAvatar = ''): SettingsDraft => ({
  avatar: settings.store_avatar || accountAvatar,
  cover: settings.store_cover_image ?? '',
  hours: settings.business_hours ?? '',
  description: settings.description ?? '',
  announcement: settings.announcement ?? '',
  pickup: readFlag(settings.support_pickup),
  minimum: numberText(settings.min_order_amount),
  radius: numberText(settings.delivery_radius_km),
});

export const toSettingsPayload = (draft: SettingsDraft): ShopSettingsPayload => ({
  store_avatar: draft.avatar || null,
  store_cover_image: draft.cover || null,
  business_hours: draft.hours || null,
  description: draft.description || null,
  announcement: draft.announcement || null,
  support_pickup: draft.pickup,
  min_order_amount: parseAmount(draft.minimum),
  // 0 means that the shop doesn't deliver, so only an empty field gets the default value.
  delivery_radius_km: /\d/.test(draft.radius) ? parseAmount(draft.radius) : DEFAULT_RADIUS_KM,
});

/** Compares what would be sent to the server, so that "20" and "20.00" are equal. */
export const areSettingsEqual = (one: SettingsDraft, other: SettingsDraft): boolean =>
  JSON.stringify(toSettingsPayload(one)) === JSON.stringify(toSettingsPayload(other));

/** The settings that the merchant has applied for, and the settings that they were to replace. */
export interface LastApplication {
  draft: SettingsDraft;
  replacedSettings: SettingsDraft;
}

/**
 * Returns the initial values of the form. The last application stays in the form during its review and after a
 * rejection, so that the merchant can correct it.
 *
 * Once other settings have been approved, the form shows the approved ones.
 */
export const getInitialValues = (now: SettingsDraft, applied?: LastApplication): SettingsDraft =>
  applied && areSettingsEqual(applied.replacedSettings, now) ? applied.draft : now;
