import { apiService } from '../../api/ApiService';
import type { MerchantInfo } from '../../api/base/shops';
import { defaultIfNotFound } from '../../api/core/ApiResult';
import { storage } from '../../platform/storage/storage';
import type { Conversation } from './conversations';
import { isSystemAccount } from './messageAbstract';
import { isCustomerServiceAccount } from './staff';

/**
 * Merchants chat with their personal accounts, but the app shows the name and picture of their shop. This cache stores
 * both by the user id of the shop's owner.
 */

const CACHE_KEY = '@life:merchant_info_cache';
const MAX_IDS_PER_REQUEST = 50;

const merchants = new Map<string, MerchantInfo>();
let pendingRead: Promise<void> | undefined;

/** Reads the stored cache once while the app runs. Parallel calls wait for the same result. */
export const loadMerchantCacheFromStorage = (): Promise<void> => (pendingRead ??= readStoredMerchants());

async function readStoredMerchants(): Promise<void> {
  try {
    const stored = JSON.parse((await storage.getItem(CACHE_KEY)) ?? '{}') as Record<string, MerchantInfo>;
    for (const [uuid, info] of Object.entries(stored)) merchants.set(uuid, info);
  } catch {
    // Ignore the error: the shops are loaded from the server again.
  }
}

/** Reads only the cache. Returns null if the user has no shop, or if the shop was never loaded. */
export const getMerchantInfo = (uuid: string): MerchantInfo | null => merchants.get(uuid) ?? null;

export const getMerchantFaceUrl = ({ store_avatar, store_home_image }: MerchantInfo): string | null =>
  store_avatar || store_home_image || null;

/** Adds shops to the cache and stores it on the phone. Skips entries without a shop name. */
export function setMerchantInfoBatch(batch: Record<string, Partial<MerchantInfo> | null> | null | undefined): void {
  const usable = Object.entries(batch ?? {}).filter(([uuid, info]) => uuid && info?.store_name);
  for (const [uuid, info] of usable) {
    const { store_name, store_avatar = null, store_home_image = null } = info as MerchantInfo;
    merchants.set(uuid, { store_name, store_avatar, store_home_image });
  }
  if (usable.length > 0) storage.setItem(CACHE_KEY, JSON.stringify(Object.fromEntries(merchants))).catch(() => {});
}

/** Returns the users who may own a shop: all except customer service and system accounts. */
export const getPossibleMerchantIDs = (conversations: Conversation[]): string[] =>
  conversations.flatMap(({ userID }) =>
    userID && !isCustomerServiceAccount(userID) && !isSystemAccount(userID) ? userID : [],
  );

const requests = new Map<string, Promise<void>>();
const usersWithoutShop = new Set<string>();

/** Returns whether the app knows for each of these users if they have a shop. */
export const isShopOwnershipKnown = (uuids: string[]): boolean =>
  uuids.every((uuid) => merchants.has(uuid) || usersWithoutShop.has(uuid));

/**
 * Loads the shops of these users from the server, but only once after each start of the app, unless the request fails.
 * Until the response arrives, the stored names are used. They may be outdated, because shops can change their names.
 */
export async function refreshMerchantsOnce(uuids: string[]): Promise<void> {
  await loadMerchantCacheFromStorage();
  const newIDs = [...new Set(uuids)].filter((uuid) => uuid && !requests.has(uuid));
  for (let start = 0; start < newIDs.length; start += MAX_IDS_PER_REQUEST) {
    const ids = newIDs.slice(start, start + MAX_IDS_PER_REQUEST);
    const request = requestMerchants(ids);
    for (const uuid of ids) requests.set(uuid, request);
  }
  await Promise.all(uuids.map((uuid) => requests.get(uuid)));
}

/**
 * Loads the shops of these users. Waits for the server only if the app doesn't know yet whether each of them has a
 * shop.
 */
export async function ensureMerchantsLoaded(uuids: string[]): Promise<void> {
  await loadMerchantCacheFromStorage();
  const renewed = refreshMerchantsOnce(uuids);
  if (!isShopOwnershipKnown(uuids)) await renewed;
}

async function requestMerchants(uuids: string[]): Promise<void> {
  const { success, data } = defaultIfNotFound(await apiService.getMerchantInfoByOwnerUuids(uuids), {});
  if (!success) return uuids.forEach((uuid) => void requests.delete(uuid));
  setMerchantInfoBatch(data);
  for (const uuid of uuids) if (!merchants.has(uuid)) usersWithoutShop.add(uuid);
}
