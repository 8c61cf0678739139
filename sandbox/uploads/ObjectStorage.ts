import { createHash, createHmac, randomUUID } from 'node:crypto';

import type { ChatMediaUploadCredentials } from '../../src/api/account/uploads';

interface Grant {
  secretKey: string;
  sessionToken: string;
  /** The one object that the keys are good for. */
  path: string;
}

interface Request {
  method: string;
  /** "/" and the object's key. */
  key: string;
  query: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
}

const BUCKET = 'lumora-1250000000';
const REGION = 'ap-chengdu';
const VALID_FOR_S = 1800;

interface Stored {
  bytes: Buffer;
  /** As its sender has called it. */
  type: string;
}

const sha1 = (text: string) => createHash('sha1').update(text).digest('hex');
const hmac = (key: string, text: string) => createHmac('sha1', key).update(text).digest('hex');
export const md5 = (bytes: Buffer) => createHash('md5').update(bytes).digest('hex');

/** What was stored, and who may store. */
export class ObjectStorage {
  readonly objects = new Map<string, Stored>();
  /** Uploads in parts that are not complete yet. */
  readonly uploads = new Map<string, { parts: Map<number, Buffer>; type: string }>();
  private readonly grants = new Map<string, Grant>();
  /** How far its clock is ahead of the phones', which may be wrong. */
  aheadMs = 0;

  now = () => Date.now() + this.aheadMs;

  /** Room for one file, with keys that are good for nothing else. */
  grant(key: string, origin: string): Required<ChatMediaUploadCredentials> {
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
      expiredTime: startTime + VALID_FOR_S,
    };
  }

  /** Whether the request's signature is right, holds now, and its keys are meant for this object. */
  admits(path: string, { method, key, query, headers }: Request): boolean {
    const signed = new URLSearchParams(String(headers.authorization));
    const grant = this.grants.get(signed.get('q-ak') ?? '');
    if (grant?.path !== path || headers['x-cos-security-token'] !== grant.sessionToken) return false;
    const names = (signed.get('q-url-param-list') ?? '').split(';').filter(Boolean);
    const values = Object.fromEntries(Object.entries(query).map(([name, value]) => [name.toLowerCase(), value]));
    const parameters = names.map((name) => `${name}=${encodeURIComponent(values[name] ?? '')}`).join('&');
    const time = signed.get('q-key-time') ?? '';
    const [start = 0, end = 0] = time.split(';').map((seconds) => Number(seconds) * 1000);
    if (this.now() < start || this.now() > end) return false;
    const text = `sha1\n${time}\n${sha1(`${method.toLowerCase()}\n${key}\n${parameters}\n\n`)}\n`;
    return signed.get('q-signature') === hmac(hmac(grant.secretKey, time), text);
  }
}
