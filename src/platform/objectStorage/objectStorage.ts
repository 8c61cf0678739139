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

/** Where a file is stored in object storage. The server decides this before the upload. */
export interface ObjectLocation {
  bucket: string;
  region: string;
  key: string;
}

export interface UploadConfig {
  /** Files of at least this many bytes are uploaded in parts. */
  multipartFrom: number;
  partSize: number;
}

export interface Upload extends ObjectLocation {
  /** A local path or URL. */
  path: string;
  keys: StorageKeys;
  /** Id of an interrupted upload in parts. The new upload then sends only the missing parts. */
  uploadId?: string;
  onUploadId?: (uploadId: string) => void;
  /** Called with the uploaded share, from 0 to 1. For a small file, only called at the end. */
  onProgress?: (share: number) => void;
  /** Cancels the upload, which then rejects. */
  signal?: AbortSignal;
}

/** Returns the public URL of a stored file. */
export function getObjectUrl({ bucket, region, key }: ObjectLocation): string {
  const path = key.split('/').map(encodeURIComponent).join('/');
  return COS_PUBLIC_DOMAIN
    ? `https://${bucket}.cos.${region}.${COS_PUBLIC_DOMAIN}/${path}`
    : `${COS_HOST}/object-storage/${bucket}/${region}/${path}`;
}

const OWN_HOSTS = [COS_HOST, ACCOUNT_API_HOST, BASE_API_HOST, SITE_URL, CHAT_SOCKET_URL];

/**
 * Whether a file is on one of our own servers, or on the chat service. Any other server could see which user downloads
 * it.
 */
export function isTrustedServerUrl(address: string): boolean {
  const { host, hostname } = new URL(address);
  // If `MEDIA_HOSTS` names our own hosts, trust only these hosts, not the whole domain: other companies have buckets
  // under the same domain.
  const isStored = COS_PUBLIC_DOMAIN !== '' && hostname.endsWith(`.${COS_PUBLIC_DOMAIN}`);
  if (MEDIA_HOSTS.length > 0 ? MEDIA_HOSTS.includes(host) : isStored) return true;
  if (CHAT_MEDIA_DOMAINS.some((domain) => hostname.endsWith(`.${domain}`))) return true;
  return OWN_HOSTS.some((own) => URL.canParse(own) && new URL(own).host === host);
}

export interface UploadManager {
  /** Rejects with a message for the user. The error's `cause` is what the storage service said. */
  upload: (upload: Upload) => Promise<void>;
}

/**
 * Creates an upload manager. The code that uploads files is loaded only with the first upload, so that the app starts
 * faster.
 */
export const createUploadManager = (config: UploadConfig): UploadManager => ({
  upload: async (upload) => (await import('./uploadObject')).uploadObject(config, upload),
});
