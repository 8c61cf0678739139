import { randomUUID } from 'node:crypto';
import { extname } from 'node:path';

import { signedIn, type Call, type Platform } from '../core/Platform';
import { notFound, ok, Reply } from '../core/replies';
import { storedFile } from '../core/storedFile';
import { md5, ObjectStorage } from './ObjectStorage';

/** That one request for places yields. */
const MOST_PLACES = 6;

/** Object storage as the client meets it, and the platform's leave to use it. */
export function endpoints(platform: Platform): void {
  const store = platform.of(ObjectStorage);

  const grant = ({ headers }: Call, folder: string, fileName = 'image.jpg') =>
    store.grant(`${folder}/${randomUUID()}${extname(fileName) || '.jpg'}`, `http://${headers.host}`);

  platform.on<'getAvatarUploadCredentials'>(
    'GET /user/cos/avatar-credentials',
    signedIn((call) => ok(grant(call, 'avatar'))),
  );
  platform.on<'getRealnameIdUploadCredentials'>(
    'GET /user/cos/realname-id-credentials',
    signedIn((call) => ok(grant(call, `realname/${call.query.side}`))),
  );
  platform.on<'getUserUploadCredentials'>(
    'GET /user/cos/user-upload-credentials',
    signedIn((call) =>
      ok({
        list: Array.from({ length: Math.min(MOST_PLACES, Number(call.query.count)) }, () =>
          grant(call, call.query.scope ?? 'other'),
        ),
      }),
    ),
  );
  for (const path of ['/user/cos/chat-media-credentials', '/api/public/videos/upload-credentials']) {
    platform.on<'getChatMediaUploadCredentials' | 'getVideoUploadCredentials'>(
      `GET ${path}`,
      signedIn((call) => ok(grant(call, `media/${call.query.mediaType}`, call.query.fileName))),
    );
  }

  const object = '/object-storage/:bucket/:region/*';
  // As often as the app tries.
  platform.event('上传', '下一个文件传不上去', () =>
    platform.faked.add({ method: 'PUT', path: '/object-storage', status: 503, times: 4 }),
  );

  /** Answers only who holds the keys for this object. */
  const admitted = (work: (call: Call, path: string) => Reply) => (call: Call) => {
    const { bucket, region, rest } = call.params;
    const path = `${bucket}/${region}/${rest}`;
    if (!store.admits(path, { ...call, key: `/${rest}` })) {
      const { status, body, headers } = xml(403, '<Error><Message>Access Denied.</Message></Error>');
      return new Reply(status, body, { ...headers, Date: new Date(store.now()).toUTCString() });
    }
    return work(call, path);
  };

  platform.route(`GET ${object}`, (call) => {
    if (call.query.uploadId) return listParts(call);
    const { bucket, region, rest = '' } = call.params;
    const found = store.objects.get(`${bucket}/${region}/${rest}`);
    return found ? storedFile(found.bytes, call, found.type) : notFound('文件不存在');
  });

  const listParts = admitted(({ query }) => {
    const upload = store.uploads.get(query.uploadId!);
    if (!upload) return xml(404, '<Error><Message>NoSuchUpload</Message></Error>');
    const list = [...upload.parts].map(
      ([part, bytes]) => `<Part><PartNumber>${part}</PartNumber><ETag>"${md5(bytes)}"</ETag></Part>`,
    );
    return xml(200, `<ListPartsResult>${list.join('')}</ListPartsResult>`);
  });

  platform.route(
    `PUT ${object}`,
    admitted(({ query, body, headers }, path) => {
      const bytes = (body as Buffer | undefined) ?? Buffer.alloc(0);
      const tag = md5(bytes);
      if (headers['content-md5'] !== Buffer.from(tag, 'hex').toString('base64'))
        return xml(400, '<Error><Message>BadDigest</Message></Error>');
      if (query.uploadId) store.uploads.get(query.uploadId)!.parts.set(Number(query.partNumber), bytes);
      else store.objects.set(path, { bytes, type: typeIn(headers) });
      return new Reply(200, '', { ETag: `"${tag}"` });
    }),
  );

  platform.route(
    `POST ${object}`,
    admitted(({ query, headers }, path) => {
      if ('uploads' in query) {
        const uploadId = randomUUID();
        store.uploads.set(uploadId, { parts: new Map(), type: typeIn(headers) });
        return xml(
          200,
          `<InitiateMultipartUploadResult><UploadId>${uploadId}</UploadId></InitiateMultipartUploadResult>`,
        );
      }
      const { parts, type } = store.uploads.get(query.uploadId!)!;
      const inOrder = [...parts].toSorted(([a], [b]) => a - b);
      store.objects.set(path, { bytes: Buffer.concat(inOrder.map(([, bytes]) => bytes)), type });
      store.uploads.delete(query.uploadId!);
      return xml(200, '<CompleteMultipartUploadResult></CompleteMultipartUploadResult>');
    }),
  );
}

/** Whoever doesn't say what a file is gets back something that no player takes. */
const typeIn = (headers: Call['headers']) => headers['content-type'] ?? 'application/octet-stream';

const xml = (status: number, body: string) => new Reply(status, body, { 'Content-Type': 'application/xml' });
