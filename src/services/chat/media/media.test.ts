/*
 * Checks how chat media is downloaded, prepared and uploaded, with a fake server that counts
 * requests and can be told to fail. The download tests follow one URL through the states not
 * cached, failed, waiting for a tap and cached, so the order of the calls within a test matters.
 * The video tests write small text files in place of videos, because the code under test passes
 * files on without reading their format.
 */
import { File, Paths } from 'expo-file-system';

import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { apiService } from '../../../api/ApiService';
import { TOKEN_KEY } from '../../../api/core/sessionKeys';
import { BASE_API_HOST } from '../../../config/settings';
import { shortHash } from '../../../platform/crypto/shortHash';
import { compressVideo } from '../../../platform/media/compressVideo';
import { secureStorage } from '../../../platform/storage/secureStorage';
import { allowDownload, ensureCachedMedia, getCachedMediaUri, getExt, needsTapToDownload } from './cachedMedia';
import { prepareChatVideoForUpload } from './prepareChatVideo';
import { uploadChatMediaToCos } from './uploadChatMedia';

// The mock must be a function: without one, `prepareChatVideoForUpload` returns the original at
// once, and neither the compressed nor the failing path would run.
jest.mock('../../../platform/media/compressVideo', () => ({ compressVideo: jest.fn() }));

const sandbox = sandboxForEachTest();
const picture = (name: string) => `${BASE_API_HOST}/pictures/noodles/${name}.svg`;

function fileOf(content: string, name: string): string {
  const file = new File(Paths.cache, name);
  file.writeSync(new TextEncoder().encode(content));
  return file.uri;
}

test('downloads an image once if several messages show it', async () => {
  const url = picture('1');
  const files = await Promise.all([ensureCachedMedia(url), ensureCachedMedia(url)]);
  expect(new File(files[0]!).exists).toBe(true);
  // The first two calls overlap, the third comes after the download. All must give the same file,
  // and the next check allows one request for the three.
  expect([files[1], await ensureCachedMedia(url), getCachedMediaUri(url)]).toEqual([files[0], files[0], files[0]]);
  expect(sandbox.server.requests).toHaveLength(1);
});

test('downloads a picture again if the first download has failed', async () => {
  const url = picture('2');
  // `times: 1` lets the second attempt reach the real picture. A failed download yields the remote
  // URL, so the image can still be shown, and must not be remembered as cached.
  sandbox.server.fakeReplies.add({ path: '/pictures', status: 503, times: 1 });
  expect(await ensureCachedMedia(url)).toBe(url);
  expect(getCachedMediaUri(url)).toBeUndefined();
  expect(await ensureCachedMedia(url)).toMatch(/^file:/);
  expect(await ensureCachedMedia('file:///a.jpg')).toBe('file:///a.jpg');
});

test('downloads large files only after a tap', async () => {
  const url = picture('3');
  // The body has 21 * 1024 * 1024 = 22,020,096 bytes. The URL needs a tap only once an attempt has
  // found the file too large, hence `false` before the first call.
  sandbox.server.fakeReplies.add({ path: '/pictures', body: 'x'.repeat(21 * 1024 * 1024) });
  expect(needsTapToDownload(url)).toBe(false);
  expect(await ensureCachedMedia(url)).toBe(url);
  expect(needsTapToDownload(url)).toBe(true);
  allowDownload(url);
  expect(needsTapToDownload(url)).toBe(false);
  expect(await ensureCachedMedia(url)).toMatch(/^file:/);
  // An address on a foreign host needs a tap before any attempt, and writing the scheme in
  // capitals must not get round that.
  expect(needsTapToDownload('https://watching.example/pixel.gif')).toBe(true);
  expect(needsTapToDownload('HTTPS://watching.example/pixel.gif')).toBe(true);
});

test('names a downloaded file after its URL', () => {
  expect(['abc', 'abcdefgh'].map(shortHash)).toEqual(['22ci3', '1e74vi48']);
  // The query is ignored and capitals are lowered, so `1.JPG?x=.gif` gives `jpg`. A missing or
  // unknown extension falls back to `jpg`, or to `mp4` if the second argument is true.
  const names = ['https://a.cn/1.JPG?x=.gif', 'https://a.cn/1', 'https://a.cn/1.jpeg2'].map((url) =>
    getExt(url, false),
  );
  expect([...names, getExt('https://a.cn/1', true)]).toEqual(['jpg', 'jpg', 'jpg', 'mp4']);
});

test('uploads a video to the address that the server has named', async () => {
  await secureStorage.setItem(
    TOKEN_KEY,
    sandbox.server.users.createToken(sandbox.server.users.findByPhone('13800000001')!),
  );
  const { data } = await apiService.getChatMediaUploadCredentials('video', 'a.mp4');
  const path = fileOf('video', 'a.mp4');
  // Emptying `fileUrl` forces the fallback to `getObjectUrl`, which must build the same address
  // that the server has named.
  const address = await uploadChatMediaToCos({ uri: path, path, mimeType: 'video/mp4' }, { ...data!, fileUrl: '' });
  expect(address).toBe(data!.fileUrl);
  expect(await (await fetch(address)).text()).toBe('video');
  // A single space is truthy, so only the `trim` in the upload function catches it.
  await expect(uploadChatMediaToCos({ uri: '', path: ' ' }, data!)).rejects.toThrow(
    'upload file does not exist: path is empty',
  );
});

test('sends the original video if compressing fails', async () => {
  const original = fileOf('large', 'v.mp4');
  const smaller = fileOf('small', 'smaller.mp4');
  // The order counts: the first call below gets the smaller file, the second one the error.
  jest.mocked(compressVideo!).mockResolvedValueOnce(smaller).mockRejectedValueOnce(new Error('no codec'));
  const prepared = await prepareChatVideoForUpload(original);
  expect(prepared).toMatchObject({
    uri: smaller,
    path: smaller.replace('file://', ''),
    fileName: expect.stringMatching(/^cs_\d+\.mp4$/),
  });
  // The compressed copy has to survive until the caller has uploaded it, so it is deleted here and
  // not earlier.
  await prepared.cleanup();
  expect(new File(smaller).exists).toBe(false);
  expect(await prepareChatVideoForUpload(original)).toMatchObject({
    uri: original,
    fileName: 'v.mp4',
    mimeType: 'video/mp4',
  });
});
