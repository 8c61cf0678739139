import { openLocalFile, type LocalFile } from '../localFiles';
import { objectAddress, type ObjectPlace, type TransferConfig, type Upload } from '../objectStorage';
import { contentMD5, signature, type StorageKeys } from './signature';

/** For one part, also on a slow network; whoever waits longer waits for nothing. */
const PART_LIMIT_MS = 120_000;

/** Brings one local file to its place, in parts when it is large. */
export async function transfer({ multipartFrom, partSize }: TransferConfig, upload: Upload): Promise<void> {
  const file = await openLocalFile(upload.path);
  const send = sender(upload, upload.keys);
  if (file.size < multipartFrom) {
    await send('PUT', {}, await file.read(0, file.size));
  } else {
    await sendInParts(file, partSize, upload, send);
  }
}

type Send = (
  method: string,
  query: Record<string, string>,
  body?: Uint8Array<ArrayBuffer> | string,
) => Promise<Response>;

async function sendInParts(
  file: LocalFile,
  partSize: number,
  { uploadId, onUploadId }: Upload,
  send: Send,
): Promise<void> {
  // The service forgets an upload that is complete, also when nobody heard so: then it begins anew.
  const stored = uploadId ? await storedParts(send, uploadId).catch(() => undefined) : undefined;
  const id = stored ? uploadId! : textOf(await (await send('POST', { uploads: '' })).text(), 'UploadId');
  onUploadId?.(id);
  const tags = stored ?? new Map<number, string>();
  const count = Math.ceil(file.size / partSize);
  for (let part = 1; part <= count; part += 1) {
    if (tags.has(part)) continue;
    const bytes = await file.read((part - 1) * partSize, Math.min(part * partSize, file.size));
    const reply = await send('PUT', { partNumber: String(part), uploadId: id }, bytes);
    tags.set(part, reply.headers.get('ETag') ?? '');
  }
  const parts = [...tags]
    .toSorted(([a], [b]) => a - b)
    .map(([part, tag]) => `<Part><PartNumber>${part}</PartNumber><ETag>${tag}</ETag></Part>`);
  await send('POST', { uploadId: id }, `<CompleteMultipartUpload>${parts.join('')}</CompleteMultipartUpload>`);
}

/** What arrived before the upload broke off. */
async function storedParts(send: Send, uploadId: string): Promise<Map<number, string>> {
  const list = await (await send('GET', { uploadId })).text();
  return new Map(
    [...list.matchAll(/<Part>.*?<\/Part>/gs)].map(([part]) => [
      Number(textOf(part, 'PartNumber')),
      textOf(part, 'ETag'),
    ]),
  );
}

const sender =
  (place: ObjectPlace, keys: StorageKeys): Send =>
  async (method, query, body) => {
    const parameters = new URLSearchParams(query).toString();
    const reply = await fetch(objectAddress(place) + (parameters && `?${parameters}`), {
      method,
      body,
      signal: AbortSignal.timeout(PART_LIMIT_MS),
      headers: {
        Authorization: signature(keys, { method, path: `/${place.key}`, query }),
        ...(keys.sessionToken && { 'x-cos-security-token': keys.sessionToken }),
        ...(body instanceof Uint8Array && { 'Content-MD5': contentMD5(body) }),
      },
    });
    if (!reply.ok) throw new Error(textOf(await reply.text(), 'Message') || `HTTP ${reply.status}`);
    return reply;
  };

const textOf = (xml: string, element: string) =>
  (new RegExp(`<${element}>(.*?)</${element}>`, 's').exec(xml)?.[1] ?? '').replaceAll('&quot;', '"');
