import { hmac } from '@noble/hashes/hmac';
import { md5, sha1 } from '@noble/hashes/legacy';
import { bytesToHex } from '@noble/hashes/utils';

/**
 * Credentials for one upload. Temporary credentials also have a session token, a start time and an end time. Both times
 * are in seconds.
 */
export interface StorageKeys {
  secretId: string;
  secretKey: string;
  sessionToken?: string;
  startTime?: number;
  expiredTime?: number;
}

const VALID_FOR_S = 900;

/** How far the storage service's clock is ahead of the phone's clock, which may be wrong. */
let clockOffsetMs = 0;

/** Smaller clock differences are ignored. With a larger difference, the storage service may refuse a request. */
const MAX_CLOCK_ERROR_MS = 30_000;

/**
 * Compares the phone's clock with the `Date` header of a response from the storage service. Returns `true` if the clock
 * was wrong: the service may have refused the request for that reason, so send it again.
 */
export function updateClockOffset(date: string | null): boolean {
  const offsetMs = Date.parse(date ?? '') - Date.now();
  const hasChanged = Math.abs(offsetMs - clockOffsetMs) > MAX_CLOCK_ERROR_MS;
  if (hasChanged) clockOffsetMs = offsetMs;
  return hasChanged;
}

export interface SignedRequest {
  method: string;
  /** The key of the stored file, with a "/" in front. */
  path: string;
  query: Record<string, string>;
}

/** Signs a request to the storage service, and returns the value of its `Authorization` header. */
export function getAuthorizationHeader(keys: StorageKeys, { method, path, query }: SignedRequest): string {
  const start = keys.startTime ?? Math.floor((Date.now() + clockOffsetMs) / 1000) - 60;
  const time = `${start};${keys.expiredTime ?? start + VALID_FOR_S}`;
  const names = Object.keys(query).toSorted();
  const parameters = names.map((name) => `${name.toLowerCase()}=${encodeURIComponent(query[name]!)}`).join('&');
  const request = `${method.toLowerCase()}\n${path}\n${parameters}\n\n`;
  const signKey = toHex(hmac(sha1, keys.secretKey, time));
  const signed = toHex(hmac(sha1, signKey, `sha1\n${time}\n${toHex(sha1(request))}\n`));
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

const toHex = bytesToHex;

/** With this checksum, the storage service refuses data that was damaged on the way. */
export const getContentMD5 = (bytes: Uint8Array) => btoa(String.fromCharCode(...md5(bytes)));
