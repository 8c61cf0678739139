/*
 * Hands out upload credentials to signed-in users and serves the imitated object storage that
 * accepts them. Each set of credentials names one random key. The app then sends the file with one
 * PUT, or starts an upload with POST, sends parts with PUT and completes it with a second POST.
 * All handlers share one `ObjectStorage`, which holds the grants, the unfinished uploads and the
 * finished objects.
 */
import { randomUUID } from 'node:crypto';
import { extname } from 'node:path';

import { fileReply } from '../core/fileReply';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../core/LocalServer';
import { notFound, ok, Reply } from '../core/replies';
import { md5, ObjectStorage } from './ObjectStorage';

const MAX_CREDENTIALS_PER_REQUEST = 6;

/** Adds the object storage, and the endpoints that give the app credentials for it. */
export function addEndpoints(server: LocalServer): void {
  const store = server.getState(ObjectStorage);

  // The random name keeps two uploads of the same file apart, and only the extension of `fileName`
  // survives: `clip.mp4` becomes `<uuid>.mp4`, a name without an extension gets `.jpg`. The file's
  // URL uses the host that the request was sent to.
  const createCredentials = ({ headers }: RoutedRequest, folder: string, fileName = 'image.jpg') =>
    store.createCredentials(`${folder}/${randomUUID()}${extname(fileName) || '.jpg'}`, `http://${headers.host}`);

  server.addEndpoint<'getAvatarUploadCredentials'>(
    'GET /user/cos/avatar-credentials',
    requireSignIn((request) => ok(createCredentials(request, 'avatar'))),
  );
  server.addEndpoint<'getRealnameIdUploadCredentials'>(
    'GET /user/cos/realname-id-credentials',
    requireSignIn((request) => ok(createCredentials(request, `realname/${request.query.side}`))),
  );
  // Each file needs its own credentials because a grant covers a single object. A count of 9 gives
  // 6 entries, and a missing count becomes NaN, which gives an empty list.
  server.addEndpoint<'getUserUploadCredentials'>(
    'GET /user/cos/user-upload-credentials',
    requireSignIn((request) =>
      ok({
        list: Array.from({ length: Math.min(MAX_CREDENTIALS_PER_REQUEST, Number(request.query.count)) }, () =>
          createCredentials(request, request.query.scope ?? 'other'),
        ),
      }),
    ),
  );
  for (const path of ['/user/cos/chat-media-credentials', '/api/public/videos/upload-credentials']) {
    server.addEndpoint<'getChatMediaUploadCredentials' | 'getVideoUploadCredentials'>(
      `GET ${path}`,
      requireSignIn((request) =>
        ok(createCredentials(request, `media/${request.query.mediaType}`, request.query.fileName)),
      ),
    );
  }

  const object = '/object-storage/:bucket/:region/*';
  // The app tries up to four times to upload a file. Let all four attempts fail.
  server.addEvent('上传', '下一个文件传不上去', () =>
    server.fakeReplies.add({ method: 'PUT', path: '/object-storage', status: 503, times: 4 }),
  );

  /** Replies with status 403 unless the request is signed with credentials for this object. */
  const requireCredentials = (work: (request: RoutedRequest, path: string) => Reply) => (request: RoutedRequest) => {
    const { bucket, region, rest } = request.params;
    const path = `${bucket}/${region}/${rest}`;
    // The grant is compared with bucket, region and key together, but the signature covers only
    // the key with a slash in front, so both forms are passed.
    if (!store.isAuthorised(path, { ...request, key: `/${rest}` })) {
      const { status, body, headers } = xmlReply(403, '<Error><Message>Access Denied.</Message></Error>');
      // The date comes from the storage's clock, which `clockAheadMs` can shift, so a client can
      // measure how far its own clock is off.
      return new Reply(status, body, { ...headers, Date: new Date(store.now()).toUTCString() });
    }
    return work(request, path);
  };

  server.addRoute(`GET ${object}`, (request) => {
    // Only listing the parts of an upload needs a signature; finished files can be read without
    // one. `listParts` is defined further down, which works because this handler first runs after
    // the setup has finished.
    if (request.query.uploadId) return listParts(request);
    const { bucket, region, rest = '' } = request.params;
    const found = store.objects.get(`${bucket}/${region}/${rest}`);
    return found ? fileReply(found.bytes, request, found.type) : notFound('文件不存在');
  });

  const listParts = requireCredentials(({ query }) => {
    const upload = store.uploads.get(query.uploadId!);
    if (!upload) return xmlReply(404, '<Error><Message>NoSuchUpload</Message></Error>');
    // The tags let the app compare the stored parts with its own. They are listed in order of
    // first arrival, not by number.
    const list = [...upload.parts].map(
      ([part, bytes]) => `<Part><PartNumber>${part}</PartNumber><ETag>"${md5(bytes)}"</ETag></Part>`,
    );
    return xmlReply(200, `<ListPartsResult>${list.join('')}</ListPartsResult>`);
  });

  server.addRoute(
    `PUT ${object}`,
    requireCredentials(({ query, body, headers }, path) => {
      const bytes = (body as Buffer | undefined) ?? Buffer.alloc(0);
      const tag = md5(bytes);
      // The header carries the MD5 digest in base64, whereas the ETag has the same digest in hex.
      // A request without the header is refused too.
      if (headers['content-md5'] !== Buffer.from(tag, 'hex').toString('base64'))
        return xmlReply(400, '<Error><Message>BadDigest</Message></Error>');
      // A part waits under its number, so sending it again replaces the earlier bytes. A file sent
      // whole can be read at once.
      if (query.uploadId) store.uploads.get(query.uploadId)!.parts.set(Number(query.partNumber), bytes);
      else store.objects.set(path, { bytes, type: getContentType(headers) });
      return new Reply(200, '', { ETag: `"${tag}"` });
    }),
  );

  server.addRoute(
    `POST ${object}`,
    requireCredentials(({ query, headers }, path) => {
      // Starting an upload is recognised by the presence of `uploads`, whatever its value. The
      // content type is kept from this request, since the parts are stored without one.
      if ('uploads' in query) {
        const uploadId = randomUUID();
        store.uploads.set(uploadId, { parts: new Map(), type: getContentType(headers) });
        return xmlReply(
          200,
          `<InitiateMultipartUploadResult><UploadId>${uploadId}</UploadId></InitiateMultipartUploadResult>`,
        );
      }
      const { parts, type } = store.uploads.get(query.uploadId!)!;
      // Parts can arrive in any order. Comparing the numbers puts part 10 after part 2, which
      // sorting as text would not.
      const inOrder = [...parts].toSorted(([a], [b]) => a - b);
      store.objects.set(path, { bytes: Buffer.concat(inOrder.map(([, bytes]) => bytes)), type });
      // From here on, listing the parts of this upload gives 404.
      store.uploads.delete(query.uploadId!);
      return xmlReply(200, '<CompleteMultipartUploadResult></CompleteMultipartUploadResult>');
    }),
  );
}

/**
 * Files that are uploaded without a content type get one that no video player accepts. Otherwise, nobody would notice
 * if the app forgot to send the type.
 */
const getContentType = (headers: RoutedRequest['headers']) => headers['content-type'] ?? 'application/octet-stream';

const xmlReply = (status: number, body: string) => new Reply(status, body, { 'Content-Type': 'application/xml' });
