import { hmac } from '@noble/hashes/hmac';
import { md5, sha1 } from '@noble/hashes/legacy';
import { bytesToHex } from '@noble/hashes/utils';

/** Keys that let one upload through. Temporary ones carry a session token and the seconds between which they hold. */
export interface StorageKeys {
  secretId: string;
  secretKey: string;
  sessionToken?: string;
  startTime?: number;
  expiredTime?: number;
}

const VALID_FOR_S = 900;

/** How far the service's clock is ahead of the phone's, which may be wrong. */
let aheadMs = 0;

/** The service refuses a request that seems to come from another time. */
const CLOSE_MS = 30_000;

/** Hears from an answer what time it is. True when that is news: what was signed until now may have been refused for it. */
export function learnTime(date: string | null): boolean {
  const told = Date.parse(date ?? '') - Date.now();
  const isNews = Math.abs(told - aheadMs) > CLOSE_MS;
  if (isNews) aheadMs = told;
  return isNews;
}

export interface SignedRequest {
  method: string;
  /** The object's key with a "/" before it. */
  path: string;
  query: Record<string, string>;
}

/** The storage service's "Authorization" for a request. */
export function signature(keys: StorageKeys, { method, path, query }: SignedRequest): string {
  const start = keys.startTime ?? Math.floor((Date.now() + aheadMs) / 1000) - 60;
  const time = `${start};${keys.expiredTime ?? start + VALID_FOR_S}`;
  const names = Object.keys(query).toSorted();
  const parameters = names.map((name) => `${name.toLowerCase()}=${encodeURIComponent(query[name]!)}`).join('&');
  const request = `${method.toLowerCase()}\n${path}\n${parameters}\n\n`;
  const signKey = hex(hmac(sha1, keys.secretKey, time));
  const signed = hex(hmac(sha1, signKey, `sha1\n${time}\n${hex(sha1(request))}\n`));
  return [
    'q-sign-algorithm=sha1',
    `q-ak=${keys.secretId}`,
    `q-sign-time=${time}`,
    `q-key-time=${time}`,
    'q-header-list=',
    `q-url-param-list=${names.map((name) => name.toLowerCase()).join(';')}`,
    `q-signature=${signed}`,
  ].join('&');
}

const hex = bytesToHex;

/** Lets the service refuse data that was damaged on the way. */
export const contentMD5 = (bytes: Uint8Array) => btoa(String.fromCharCode(...md5(bytes)));
