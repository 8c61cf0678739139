import {
  ACCOUNT_API_HOST,
  BASE_API_HOST,
  CHAT_MEDIA_DOMAINS,
  CHAT_SOCKET_URL,
  COS_HOST,
  COS_PUBLIC_DOMAIN,
  MEDIA_HOSTS,
  SITE_URL,
} from '../../config/settings';
import type { StorageKeys } from './signature';

/** Where a file lies: the platform chooses it before the file is sent. */
export interface ObjectPlace {
  bucket: string;
  region: string;
  key: string;
}

export interface TransferConfig {
  /** Bytes from which a file goes in parts. */
  multipartFrom: number;
  partSize: number;
}

export interface Upload extends ObjectPlace {
  /** A local path or address. */
  path: string;
  keys: StorageKeys;
  /** Goes on with an upload in parts that broke off. */
  uploadId?: string;
  onUploadId?: (uploadId: string) => void;
  /** What has arrived, from 0 to 1: a large file in many steps, a small one at once. */
  onProgress?: (share: number) => void;
  /** Ends the upload; it then fails. */
  signal?: AbortSignal;
}

/** The address of an object, for everybody. */
export function objectAddress({ bucket, region, key }: ObjectPlace): string {
  const path = key.split('/').map(encodeURIComponent).join('/');
  return COS_PUBLIC_DOMAIN
    ? `https://${bucket}.cos.${region}.${COS_PUBLIC_DOMAIN}/${path}`
    : `${COS_HOST}/object-storage/${bucket}/${region}/${path}`;
}

const OWN_HOSTS = [COS_HOST, ACCOUNT_API_HOST, BASE_API_HOST, SITE_URL, CHAT_SOCKET_URL];

/** Whether a file lies with the platform: others could watch who fetches it from them. */
export function isOwnAddress(address: string): boolean {
  const { host, hostname } = new URL(address);
  // Strangers have buckets under the same domain.
  const isStored = COS_PUBLIC_DOMAIN !== '' && hostname.endsWith(`.${COS_PUBLIC_DOMAIN}`);
  if (MEDIA_HOSTS.length > 0 ? MEDIA_HOSTS.includes(host) : isStored) return true;
  if (CHAT_MEDIA_DOMAINS.some((domain) => hostname.endsWith(`.${domain}`))) return true;
  return OWN_HOSTS.some((own) => URL.canParse(own) && new URL(own).host === host);
}

export interface TransferManager {
  /** Fails with words for the user; what the storage service said is the error's `cause`. */
  upload: (upload: Upload) => Promise<void>;
}

/** Small, so that the start can set it up: the transfer itself is loaded with the first upload. */
export const createTransferManager = (config: TransferConfig): TransferManager => ({
  upload: async (upload) => (await import('./transfer')).transfer(config, upload),
});
