import { openLocalFile, type LocalFile } from '../storage/localFiles';
import { withoutNotes } from './filmNotes';
import { objectAddress, type TransferConfig, type Upload } from './objectStorage';
import { contentMD5, learnTime, signature } from './signature';
import { uploadLimitMs } from './uploading';

/** Brings one local file to its place, in parts when it is large. */
export async function transfer({ multipartFrom, partSize }: TransferConfig, upload: Upload): Promise<void> {
  const file = await orSay(UNREADABLE, openLocalFile(upload.path).then(withoutNotes));
  const send = sender(upload, file.type || 'application/octet-stream');
  if (file.size < multipartFrom) {
    await send('PUT', {}, await orSay(UNREADABLE, file.read(0, file.size)));
    upload.onProgress?.(1);
  } else {
    await sendInParts(file, partSize, upload, send);
  }
}

const UNREADABLE = '无法读取文件，请重新选择';
const NO_ANSWER = '网络不稳定，上传未完成，请稍后重试';
const REFUSED = '上传失败，请稍后重试';

async function orSay<Result>(words: string, work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (cause) {
    throw new Error(words, { cause });
  }
}

interface Answer {
  words: string;
  /** What the service calls a part that has arrived. */
  tag: string;
}

type Send = (method: string, query: Record<string, string>, body?: Uint8Array<ArrayBuffer> | string) => Promise<Answer>;

async function sendInParts(
  file: LocalFile,
  partSize: number,
  { uploadId, onUploadId, onProgress }: Upload,
  send: Send,
): Promise<void> {
  // The service forgets an upload that is complete, also when nobody heard so: then it begins anew.
  const stored = uploadId ? await storedParts(send, uploadId).catch(() => undefined) : undefined;
  const id = stored ? uploadId! : textOf((await send('POST', { uploads: '' })).words, 'UploadId');
  onUploadId?.(id);
  const tags = stored ?? new Map<number, string>();
  const count = Math.ceil(file.size / partSize);
  for (let part = 1; part <= count; part += 1) {
    if (!tags.has(part)) {
      const end = Math.min(part * partSize, file.size);
      const bytes = await orSay(UNREADABLE, file.read((part - 1) * partSize, end));
      tags.set(part, (await send('PUT', { partNumber: String(part), uploadId: id }, bytes)).tag);
    }
    onProgress?.(part / count);
  }
  const parts = [...tags]
    .toSorted(([a], [b]) => a - b)
    .map(([part, tag]) => `<Part><PartNumber>${part}</PartNumber><ETag>${tag}</ETag></Part>`);
  await send('POST', { uploadId: id }, `<CompleteMultipartUpload>${parts.join('')}</CompleteMultipartUpload>`);
}

/** What arrived before the upload broke off. */
async function storedParts(send: Send, uploadId: string): Promise<Map<number, string>> {
  const list = (await send('GET', { uploadId })).words;
  return new Map(
    [...list.matchAll(/<Part>.*?<\/Part>/gs)].map(([part]) => [
      Number(textOf(part, 'PartNumber')),
      textOf(part, 'ETag'),
    ]),
  );
}

/** The service hands an object out as the `type` that it hears with the bytes, or when an upload in parts begins. */
const sender = ({ keys, signal, ...place }: Upload, type: string): Send => {
  const send: Send = async (method, query, body) => {
    const parameters = new URLSearchParams(query).toString();
    const limit = AbortSignal.timeout(uploadLimitMs(body?.length));
    const request = fetch(objectAddress(place) + (parameters && `?${parameters}`), {
      method,
      body,
      signal: signal ? AbortSignal.any([limit, signal]) : limit,
      headers: {
        Authorization: signature(keys, { method, path: `/${place.key}`, query }),
        ...(keys.sessionToken && { 'x-cos-security-token': keys.sessionToken }),
        ...(method !== 'GET' && typeof body !== 'string' && { 'Content-Type': type }),
        ...(body instanceof Uint8Array && { 'Content-MD5': contentMD5(body) }),
      },
    });
    const reply = await orSay(NO_ANSWER, request);
    // An answer that breaks off is none.
    const words = await orSay(NO_ANSWER, reply.text());
    // It says 200 before it joins the parts of a large file, and tells only then whether it could.
    if (reply.ok && !words.includes('<Error>')) return { words, tag: reply.headers.get('ETag') ?? '' };
    if (reply.status === 403 && keys.startTime === undefined && learnTime(reply.headers.get('Date')))
      return send(method, query, body);
    const said = textOf(words, 'Message');
    throw new Error(REFUSED, { cause: new Error(said || `HTTP ${reply.status}`) });
  };
  return send;
};

const textOf = (xml: string, element: string) =>
  (new RegExp(`<${element}>(.*?)</${element}>`, 's').exec(xml)?.[1] ?? '').replaceAll('&quot;', '"');
