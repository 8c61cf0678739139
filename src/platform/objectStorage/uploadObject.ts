import { openLocalFile, type LocalFile } from '../storage/localFiles';
import { getObjectUrl, type Upload, type UploadConfig } from './objectStorage';
import { getAuthorizationHeader, getContentMD5, updateClockOffset } from './signature';
import { getUploadTimeoutMs } from './uploadTimeout';
import { withoutVideoMetadata } from './videoMetadata';

/** Uploads a local file to object storage, in several parts if it is large. */
export async function uploadObject({ multipartFrom, partSize }: UploadConfig, upload: Upload): Promise<void> {
  const file = await withErrorMessage(UNREADABLE, openLocalFile(upload.path).then(withoutVideoMetadata));
  const send = createSender(upload, file.type || 'application/octet-stream');
  if (file.size < multipartFrom) {
    await send('PUT', {}, await withErrorMessage(UNREADABLE, file.read(0, file.size)));
    upload.onProgress?.(1);
  } else {
    await uploadInParts(file, partSize, upload, send);
  }
}

const UNREADABLE = '无法读取文件，请重新选择';
const CONNECTION_FAILED = '网络不稳定，上传未完成，请稍后重试';
const UPLOAD_REFUSED = '上传失败，请稍后重试';

async function withErrorMessage<Result>(message: string, work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (cause) {
    throw new Error(message, { cause });
  }
}

interface StorageResponse {
  text: string;
  /** The storage service's id for an uploaded part. It is needed to join the parts. */
  etag: string;
}

type Send = (
  method: string,
  query: Record<string, string>,
  body?: Uint8Array<ArrayBuffer> | string,
) => Promise<StorageResponse>;

async function uploadInParts(
  file: LocalFile,
  partSize: number,
  { uploadId, onUploadId, onProgress }: Upload,
  send: Send,
): Promise<void> {
  // The storage service forgets an upload once it is complete, even if the app never received the response. The upload
  // then starts again.
  const stored = uploadId ? await loadStoredParts(send, uploadId).catch(() => undefined) : undefined;
  const id = stored ? uploadId! : getElementText((await send('POST', { uploads: '' })).text, 'UploadId');
  onUploadId?.(id);
  const etags = stored ?? new Map<number, string>();
  const count = Math.ceil(file.size / partSize);
  for (let part = 1; part <= count; part += 1) {
    if (!etags.has(part)) {
      const end = Math.min(part * partSize, file.size);
      const bytes = await withErrorMessage(UNREADABLE, file.read((part - 1) * partSize, end));
      etags.set(part, (await send('PUT', { partNumber: String(part), uploadId: id }, bytes)).etag);
    }
    onProgress?.(part / count);
  }
  const parts = [...etags]
    .toSorted(([a], [b]) => a - b)
    .map(([part, etag]) => `<Part><PartNumber>${part}</PartNumber><ETag>${etag}</ETag></Part>`);
  await send('POST', { uploadId: id }, `<CompleteMultipartUpload>${parts.join('')}</CompleteMultipartUpload>`);
}

/** Returns the parts that arrived before the upload was interrupted, as a map from part number to ETag. */
async function loadStoredParts(send: Send, uploadId: string): Promise<Map<number, string>> {
  const list = (await send('GET', { uploadId })).text;
  return new Map(
    [...list.matchAll(/<Part>.*?<\/Part>/gs)].map(([part]) => [
      Number(getElementText(part, 'PartNumber')),
      getElementText(part, 'ETag'),
    ]),
  );
}

/**
 * Creates a function that sends signed requests. The content type `type` is sent with the data, or when an upload in
 * parts starts. The storage service later serves the file with this type.
 */
const createSender = ({ keys, signal, ...place }: Upload, type: string): Send => {
  const send: Send = async (method, query, body) => {
    const parameters = new URLSearchParams(query).toString();
    const limit = AbortSignal.timeout(getUploadTimeoutMs(body?.length));
    const request = fetch(getObjectUrl(place) + (parameters && `?${parameters}`), {
      method,
      body,
      signal: signal ? AbortSignal.any([limit, signal]) : limit,
      headers: {
        Authorization: getAuthorizationHeader(keys, { method, path: `/${place.key}`, query }),
        ...(keys.sessionToken && { 'x-cos-security-token': keys.sessionToken }),
        ...(method !== 'GET' && typeof body !== 'string' && { 'Content-Type': type }),
        ...(body instanceof Uint8Array && { 'Content-MD5': getContentMD5(body) }),
      },
    });
    const response = await withErrorMessage(CONNECTION_FAILED, request);
    // If the connection breaks while the response arrives, the request counts as failed.
    const text = await withErrorMessage(CONNECTION_FAILED, response.text());
    // For an upload in parts, the storage service responds with status 200 before it joins the parts. Only the text of
    // the response says whether that worked.
    if (response.ok && !text.includes('<Error>')) return { text, etag: response.headers.get('ETag') ?? '' };
    if (response.status === 403 && keys.startTime === undefined && updateClockOffset(response.headers.get('Date')))
      return send(method, query, body);
    const reason = getElementText(text, 'Message');
    throw new Error(UPLOAD_REFUSED, { cause: new Error(reason || `HTTP ${response.status}`) });
  };
  return send;
};

const getElementText = (xml: string, element: string) =>
  (new RegExp(`<${element}>(.*?)</${element}>`, 's').exec(xml)?.[1] ?? '').replaceAll('&quot;', '"');
