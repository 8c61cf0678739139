import { apiService } from '../../api/ApiService';
import type { MerchantInfo } from '../../api/base/shops';
import { withNoneFallback } from '../../api/core/ApiResult';
import { storage } from '../../platform/storage/storage';
import type { Conversation } from './conversations';
import { isSystemAccount } from './messageAbstract';
import { isStaff } from './staff';

/** Merchants chat under their own accounts and are shown as their shops; this remembers how, by the owner's user id. */

const CACHE_KEY = '@life:merchant_info_cache';
const MOST_ASKED_AT_ONCE = 50;

const merchants = new Map<string, MerchantInfo>();
let loading: Promise<void> | undefined;

/** Once for the life of the app; calls that overlap wait for the same reading. */
export const loadMerchantCacheFromStorage = (): Promise<void> => (loading ??= load());

async function load(): Promise<void> {
  try {
    const stored = JSON.parse((await storage.getItem(CACHE_KEY)) ?? '{}') as Record<string, MerchantInfo>;
    for (const [uuid, info] of Object.entries(stored)) merchants.set(uuid, info);
  } catch {
    // The platform is asked again.
  }
}

export const getMerchantInfo = (uuid: string): MerchantInfo | null => merchants.get(uuid) ?? null;

export const getMerchantFaceUrl = ({ store_avatar, store_home_image }: MerchantInfo): string | null =>
  store_avatar || store_home_image || null;

export function setMerchantInfoBatch(batch: Record<string, Partial<MerchantInfo> | null> | null | undefined): void {
  const usable = Object.entries(batch ?? {}).filter(([uuid, info]) => uuid && info?.store_name);
  for (const [uuid, info] of usable) {
    const { store_name, store_avatar = null, store_home_image = null } = info as MerchantInfo;
    merchants.set(uuid, { store_name, store_avatar, store_home_image });
  }
  if (usable.length > 0) storage.setItem(CACHE_KEY, JSON.stringify(Object.fromEntries(merchants))).catch(() => {});
}

/** Whoever may be a shop. */
export const partnersIn = (conversations: Conversation[]): string[] =>
  conversations.flatMap(({ userID }) => (userID && !isStaff(userID) && !isSystemAccount(userID) ? userID : []));

const asked = new Map<string, Promise<void>>();
const withoutShop = new Set<string>();

/** Who has a shop and who has none is known of all of them. */
export const areLearned = (uuids: string[]): boolean =>
  uuids.every((uuid) => merchants.has(uuid) || withoutShop.has(uuid));

/** Asks the platform about each of them once a run: shops change their names. Until then the stored one stands. */
export async function renewMerchants(uuids: string[]): Promise<void> {
  await loadMerchantCacheFromStorage();
  const fresh = [...new Set(uuids)].filter((uuid) => uuid && !asked.has(uuid));
  for (let start = 0; start < fresh.length; start += MOST_ASKED_AT_ONCE) {
    const group = fresh.slice(start, start + MOST_ASKED_AT_ONCE);
    const answer = ask(group);
    for (const uuid of group) asked.set(uuid, answer);
  }
  await Promise.all(uuids.map((uuid) => asked.get(uuid)));
}

/** The same, but only those wait whom nobody knows yet. */
export async function learnMerchants(uuids: string[]): Promise<void> {
  await loadMerchantCacheFromStorage();
  const renewed = renewMerchants(uuids);
  if (!areLearned(uuids)) await renewed;
}

async function ask(uuids: string[]): Promise<void> {
  const { success, data } = withNoneFallback(await apiService.getMerchantInfoByOwnerUuids(uuids), {});
  if (!success) return uuids.forEach((uuid) => void asked.delete(uuid));
  setMerchantInfoBatch(data);
  for (const uuid of uuids) if (!merchants.has(uuid)) withoutShop.add(uuid);
}
