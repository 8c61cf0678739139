/*
 * Runs uploads from the picked photo to the stored bytes against a sandbox server, with the media
 * picker mocked. Most tests get real credentials from that server, upload a temporary file, and
 * then fetch it again to compare its content. Faults are queued in `fakeReplies` before the upload
 * starts, and `requests` shows afterwards what was sent and how often. A token stored before each
 * test signs the user in.
 */
import { randomFillSync } from 'node:crypto';
import { File, Paths } from 'expo-file-system';

import { ObjectStorage } from '../../../sandbox/uploads/ObjectStorage';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { TOKEN_KEY } from '../../api/core/sessionKeys';
import { pickMedia } from '../../platform/media/pickMedia';
import { secureStorage } from '../../platform/storage/secureStorage';
import { pickAndUploadMultipleImages, pickPhotos, uploadPhotos } from './pickAndUpload';
import { uploadAvatarToCos } from './uploadAvatarToCos';

jest.mock('../../platform/media/pickMedia', () => ({ pickMedia: jest.fn() }));

const MIB = 1024 * 1024;
const sandbox = sandboxForEachTest();

beforeEach(async () => {
  await secureStorage.setItem(
    TOKEN_KEY,
    sandbox.server.users.createToken(sandbox.server.users.findByPhone('13800000001')!),
  );
});

/**
 * The bytes are random, so missing or swapped parts show up in a comparison. The default name
 * comes from the size, so two files of the same size need different names to exist side by side.
 */
function createFile(size: number, name = `${size}.jpg`) {
  const bytes = randomFillSync(new Uint8Array(size));
  const file = new File(Paths.cache, name);
  file.writeSync(bytes);
  return { path: file.uri, bytes };
}

/**
 * Answers one call of the picker only. Without arguments it resolves to an empty list, which
 * stands for a cancelled choice.
 */
const fakePickedPhotos = (...photos: { path: string }[]) => jest.mocked(pickMedia).mockResolvedValueOnce(photos);
const loadStoredBytes = async (address: string) => new Uint8Array(await (await fetch(address)).arrayBuffer());
/**
 * Leaves out the requests for credentials, so the counts in the tests are uploads to the storage
 * alone.
 */
const getStorageRequests = (method: string) =>
  sandbox.server.requests.filter((each) => each.method === method && each.path.startsWith('/object-storage'));

test('uploads all photos that the user has chosen', async () => {
  const photos = [createFile(1200), createFile(3400)];
  fakePickedPhotos(...photos);
  const addresses = await pickAndUploadMultipleImages({ scope: 'report', maxCount: 10 });
  // `maxCount` is 10, but the picker may offer no more than the 6 files that one request for
  // credentials covers.
  expect(jest.mocked(pickMedia)).toHaveBeenLastCalledWith(expect.objectContaining({ count: 6 }));
  expect(await Promise.all(addresses.map(loadStoredBytes))).toEqual(photos.map(({ bytes }) => bytes));
});

test('keeps the order of photos that are uploaded in several groups', async () => {
  // Seven photos make a group of 6 and a group of 1, each with its own credentials. The sizes 100
  // to 106 give each file its own name.
  const photos = Array.from({ length: 7 }, (_, index) => createFile(100 + index));
  const addresses = await uploadPhotos(photos, { scope: 'goods' });
  expect(await Promise.all(addresses.map(loadStoredBytes))).toEqual(photos.map(({ bytes }) => bytes));
});

test('uploads nothing if the user cancels the choice of a photo', async () => {
  fakePickedPhotos();
  expect(await pickPhotos({ from: 'camera' })).toEqual([]);
  expect(sandbox.server.requests).toEqual([]);
});

test('before the upload, refuses a photo that is one byte too large', async () => {
  const options = { scope: 'shop-avatar', maxCount: 1, maxSizeBytes: 2 * MIB, maxSizeLabel: '店铺头像' };
  // A file of exactly the limit is accepted, because the check is `size <= limit`.
  fakePickedPhotos(createFile(2 * MIB));
  expect(await pickAndUploadMultipleImages(options)).toHaveLength(1);
  // Empties the log in place, so the last assertion sees only the second attempt. That attempt
  // must fail before credentials are requested.
  sandbox.server.requests.length = 0;
  fakePickedPhotos(createFile(2 * MIB + 1));
  // Both numbers look equal because 2097153 bytes are about 2.000001 MiB, which rounds to 2.00.
  await expect(pickAndUploadMultipleImages(options)).rejects.toThrow('店铺头像大小不能超过 2.0MB，当前约 2.00MB');
  expect(sandbox.server.requests).toEqual([]);
});

// The first three cases fail in `uploadPhotos`, the last one in `uploadToStorage` before its first
// attempt. The server's message is shown only if `success` is false, so the "ok" of the second
// case gives way to the general message.
test.each([
  ['too many uploads today', { success: false, message: '今日上传次数已用完' }, '今日上传次数已用完'],
  ['no storage location from the server', { success: true, message: 'ok', data: { list: [] } }, '获取上传凭证失败'],
  [
    'no URL for the photo',
    { success: true, data: { list: [{ bucket: 'b', region: 'r', key: 'k' }] } },
    '上传凭证不完整',
  ],
  [
    'no region for the storage location',
    { success: true, data: { list: [{ bucket: 'b', region: '', key: 'k', fileUrl: 'f' }] } },
    'COS 上传参数缺失（bucket / region / key）',
  ],
])("explains why a photo can't be uploaded: %s", async (_reason, body, message) => {
  sandbox.server.fakeReplies.add({ path: '/user/cos/', body });
  fakePickedPhotos(createFile(10));
  await expect(pickAndUploadMultipleImages({ scope: 'report', maxCount: 1 })).rejects.toThrow(message);
});

test('continues the upload of a large file where the connection broke', async () => {
  // One byte more than five parts of 1 MiB, so the sixth part holds a single byte.
  const { path, bytes } = createFile(5 * MIB + 1, 'large.jpg');
  const { data } = await apiService.getAvatarUploadCredentials();
  // This entry merely delays the first PUT and is used up by it, so that the next entry breaks the
  // second PUT. Part 2 is therefore sent twice, while part 1 isn't repeated, because the retry
  // passes on the remembered upload id.
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', delayMs: 1, times: 1 });
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', lost: true, status: 500, times: 1 });
  await uploadAvatarToCos({ uri: path }, data!);
  expect(getStorageRequests('PUT').map(({ query }) => query.partNumber)).toEqual(['1', '2', '2', '3', '4', '5', '6']);
  expect(Buffer.compare(await loadStoredBytes(data!.fileUrl), bytes)).toBe(0);
});

// Uploads in parts begin at exactly 5 MiB, so the second size is the smallest that takes this
// path. The content is random, so the type can't be derived from it.
test.each([
  ['in one piece', 10],
  ['in parts', 5 * MIB],
])('stores an uploaded video with the type video/mp4: upload %s', async (_how, size) => {
  const { data } = await apiService.getAvatarUploadCredentials();
  await uploadAvatarToCos({ uri: createFile(size, 'clip.mp4').path }, data!);
  expect((await fetch(data!.fileUrl)).headers.get('Content-Type')).toBe('video/mp4');
});

test.each([
  ['in one piece', 10],
  ['in parts', 5 * MIB - 30],
])('removes the location from an uploaded video: upload %s', async (_how, length) => {
  // Builds an MP4 box: a 4-byte big-endian size that includes the 8 bytes of the header, a
  // 4-letter type, then the content. The zeros only reserve room for the size.
  const box = (name: string, content: Buffer) => {
    const head = Buffer.from(`0000${name}`);
    head.writeUInt32BE(8 + content.length);
    return Buffer.concat([head, content]);
  };
  // With a length of 5 MiB - 30, three headers of 8 bytes put the start of the note's content at 5
  // MiB - 6. Its 54 bytes then cross a part boundary: 6 lie in the fifth part and 48 in the sixth.
  const film = (note: Buffer) => Buffer.concat([box('mdat', Buffer.alloc(length, 'picture')), box('moov', note)]);
  const file = new File(Paths.cache, 'noted.mp4');
  file.writeSync(film(box('udta', Buffer.from('+26.6505+106.6262/'.repeat(3)))));
  const { data } = await apiService.getAvatarUploadCredentials();
  // Breaks the first PUT, so the bytes that are sent again must be free of the location too.
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', lost: true, times: 1 });
  await uploadAvatarToCos({ uri: file.uri }, data!);
  // The box is renamed and its 54 bytes are zeroed, but it keeps its size, so nothing else in the
  // file moves.
  const expected = film(box('free', Buffer.alloc(18 * 3)));
  expect(Buffer.compare(await loadStoredBytes(data!.fileUrl), expected)).toBe(0);
});

test('continues a cancelled upload without sending the finished parts again', async () => {
  const { path, bytes } = createFile(5 * MIB, 'cancelled.jpg');
  const { data } = await apiService.getAvatarUploadCredentials();
  const cancel = new AbortController();
  const steps: number[] = [];
  const onProgress = (share: number) => {
    steps.push(share);
    // Two of five parts are finished at 0.4. An abort through this signal is rethrown at once
    // instead of being retried.
    if (share === 0.4) cancel.abort();
  };
  await expect(uploadAvatarToCos({ uri: path }, data!, { onProgress, signal: cancel.signal })).rejects.toThrow();
  await uploadAvatarToCos({ uri: path }, data!, { onProgress });
  // The second call reports 0.2 and 0.4 again for the parts that are already stored. Only five
  // PUTs are sent in all, because the upload id outlives the first call.
  expect(steps).toEqual([0.2, 0.4, 0.2, 0.4, 0.6, 0.8, 1]);
  expect(getStorageRequests('PUT')).toHaveLength(5);
  expect(Buffer.compare(await loadStoredBytes(data!.fileUrl), bytes)).toBe(0);
});

test('completes the upload of a large photo although the last response is lost', async () => {
  const { path, bytes } = createFile(5 * MIB, 'unheard.jpg');
  const { data } = await apiService.getAvatarUploadCredentials();
  // The first POST starts the upload in parts. The delay uses it up, so the loss hits the second
  // POST, which joins the parts. The retry must succeed even if the storage has joined them
  // already.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/object-storage', delayMs: 1, times: 1 });
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/object-storage', lost: true, times: 1 });
  await uploadAvatarToCos({ uri: path }, data!);
  expect(Buffer.compare(await loadStoredBytes(data!.fileUrl), bytes)).toBe(0);
});

test('completes the upload of a large photo although the server first fails to join its parts', async () => {
  const { path, bytes } = createFile(5 * MIB, 'joined.jpg');
  const { data } = await apiService.getAvatarUploadCredentials();
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/object-storage', delayMs: 1, times: 1 });
  // Object storage can report a failed join in the body of a response with status 200, so the
  // status alone doesn't prove success.
  const body = '<?xml version="1.0"?><Error><Code>InternalError</Code><Message>Try again.</Message></Error>';
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/object-storage', body, times: 1 });
  await uploadAvatarToCos({ uri: path }, data!);
  expect(Buffer.compare(await loadStoredBytes(data!.fileUrl), bytes)).toBe(0);
});

test.each([
  ['behind', 24 * 3600_000],
  ['ahead', -3600_000],
])("uploads a file even if the phone's clock is %s", async (_how, aheadMs) => {
  // A positive value puts the server's clock ahead, which means that the phone's clock is behind.
  sandbox.server.getState(ObjectStorage).clockAheadMs = aheadMs;
  const { data } = await apiService.getAvatarUploadCredentials();
  // Some servers don't tell how long their keys are valid.
  const place = { ...data!, startTime: undefined, expiredTime: undefined };
  await uploadAvatarToCos({ uri: createFile(10).path }, place);
  // The first PUT fails because of the clock, and the second succeeds. The next upload needs just
  // one PUT, so the correction must be kept between uploads.
  expect(getStorageRequests('PUT')).toHaveLength(2);
  await uploadAvatarToCos({ uri: createFile(10).path }, place);
  expect(getStorageRequests('PUT')).toHaveLength(3);
});

test('repeats an upload that gets no response', async () => {
  const { path, bytes } = createFile(10, 'unanswered.jpg');
  const { data } = await apiService.getAvatarUploadCredentials();
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', silent: true, times: 1 });
  const limit = new AbortController();
  // Puts the timeout in the test's hands, for one call only, so the retry gets a real one. This
  // must come after the request for credentials, which could otherwise take the prepared signal.
  jest.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(limit.signal);
  const upload = uploadAvatarToCos({ uri: path }, data!);
  // The abort must wait until the request has arrived, so that it interrupts an upload that is
  // under way.
  await sandbox.server.waitForRequest('/object-storage');
  limit.abort();
  await upload;
  expect(await loadStoredBytes(data!.fileUrl)).toEqual(bytes);
});

test.each([
  ['refused', { status: 403, body: '<Error><Message>Access Denied.</Message></Error>' }, '上传失败，请稍后重试'],
  ['no response', { lost: true }, '网络不稳定，上传未完成，请稍后重试'],
])('shows a Chinese error message after four failed uploads: %s', async (_what, fault, words) => {
  const { data } = await apiService.getAvatarUploadCredentials();
  // Without `times`, the fault applies to each attempt: the first and three retries make four
  // PUTs.
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', ...fault });
  await expect(uploadAvatarToCos({ uri: createFile(10).path }, data!)).rejects.toThrow(words);
  expect(getStorageRequests('PUT')).toHaveLength(4);
});
