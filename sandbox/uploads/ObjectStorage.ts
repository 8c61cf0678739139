import { createHash, createHmac, randomUUID } from 'node:crypto';

import type { ChatMediaUploadCredentials } from '../../src/api/account/uploads';

interface Grant {
  secretKey: string;
  sessionToken: string;
  /** The only object that these credentials can access. */
  path: string;
}

interface Request {
  method: string;
  /** The key of the object, with a slash in front. */
  key: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
}

const BUCKET = 'lumora-1250000000';
const REGION = 'ap-chengdu';
const CREDENTIALS_VALID_S = 1800;

interface StoredObject {
  bytes: Buffer;
  /** The content type that the uploader sent. */
  type: string;
}

const sha1 = (text: string) => createHash('sha1').update(text).digest('hex');
const hmac = (key: string, text: string) => createHmac('sha1', key).update(text).digest('hex');
export const md5 = (bytes: Buffer) => createHash('md5').update(bytes).digest('hex');

/** Imitates the object storage: stored files, and the credentials for uploading them. */
export class ObjectStorage {
  readonly objects = new Map<string, StoredObject>();
  /** Uploads in several parts that aren't complete yet. */
  readonly uploads = new Map<string, { parts: Map<number, Buffer>; type: string }>();
  private readonly grants = new Map<string, Grant>();
  /** How far the storage's clock is ahead of the phone's, to test phones with a wrong time. */
  clockAheadMs = 0;

  now = () => Date.now() + this.clockAheadMs;

  /** Creates credentials that are only valid for uploading this file. */
  createCredentials(key: string, origin: string): Required<ChatMediaUploadCredentials> {
    const path = `${BUCKET}/${REGION}/${key}`;
    const grant: Grant = { secretKey: randomUUID(), sessionToken: randomUUID(), path };
    const tmpSecretId = `AKID${randomUUID()}`;
    this.grants.set(tmpSecretId, grant);
    const startTime = Math.floor(this.now() / 1000);
    return {
      bucket: BUCKET,
      region: REGION,
      key,
      fileUrl: `${origin}/object-storage/${path}`,
      tmpSecretId,
      tmpSecretKey: grant.secretKey,
      sessionToken: grant.sessionToken,
      startTime,
      expiredTime: startTime + CREDENTIALS_VALID_S,
    };
  }

  /** Whether the request has a correct signature, and its credentials are for this object and haven't expired. */
  isAuthorised(path: string, { method, key, query, headers }: Request): boolean {
    const signature = new URLSearchParams(String(headers.authorization));
    const grant = this.grants.get(signature.get('q-ak') ?? '');
    if (grant?.path !== path || headers['x-cos-security-token'] !== grant.sessionToken) return false;
    const names = (signature.get('q-url-param-list') ?? '').split(';').filter(Boolean);
    const values = Object.fromEntries(Object.entries(query).map(([name, value]) => [name.toLowerCase(), value]));
    const parameters = names.map((name) => `${name}=${encodeURIComponent(values[name] ?? '')}`).join('&');
    const time = signature.get('q-key-time') ?? '';
    const [start = 0, end = 0] = time.split(';').map((seconds) => Number(seconds) * 1000);
    if (this.now() < start || this.now() > end) return false;
    const text = `sha1\n${time}\n${sha1(`${method.toLowerCase()}\n${key}\n${parameters}\n\n`)}\n`;
    return signature.get('q-signature') === hmac(hmac(grant.secretKey, time), text);
  }
}
