/*
 * Runs `postVideo` against the sandbox server and checks what is posted, how often files are
 * uploaded and which failure the caller receives. Each test signs in first, and then steers the
 * server through `fakeReplies`, which lose, refuse or delay answers. The helper `post` returns the
 * failure itself, so `undefined` stands for success.
 */
import { File, Paths } from 'expo-file-system';

import { PostedVideos } from '../../../sandbox/videos/PostedVideos';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { createThumbnail } from '../../platform/media/videoThumbnail';
import { login } from '../session/session';
import type { VideoContent } from './drafts';
import { postVideo } from './postVideo';

jest.mock('../../platform/alerts/dialogs', () => ({ showYesNoDialog: jest.fn() }));
jest.mock('../../platform/media/videoThumbnail', () => ({ createThumbnail: jest.fn() }));

const sandbox = sandboxForEachTest();
const SUBMIT = '/api/public/videos/submit';

function createFile(name: string): string {
  const made = new File(Paths.cache, name);
  made.writeSync(new Uint8Array(100));
  return made.uri;
}

beforeEach(async () => {
  const lin = sandbox.server.users.findByPhone('13800000001')!;
  await login(sandbox.server.users.createToken(lin), { phone: '13800000001' });
  // Without a thumbnail, a post that has no `coverPath` goes out without a cover. The last test
  // replaces this default.
  jest.mocked(createThumbnail).mockRejectedValue(new Error('no picture'));
});

const findPostedVideos = (title: string) =>
  sandbox.server.getState(PostedVideos).all.filter((video) => video.title === title);
const post = (content: VideoContent) => postVideo(content, (failure) => failure);
const countUploads = () => sandbox.server.requests.filter(({ method }) => method === 'PUT').length;

test('posts a video only once if the response is lost', async () => {
  sandbox.server.fakeReplies.add({ path: SUBMIT, lost: true, times: 1 });
  const content = { text: ' 一碗粉 ', videoPath: createFile('lost.mp4'), durationSeconds: 4 };
  expect(await post(content)).toBeUndefined();
  // `toMatchObject` also compares the length of arrays, so a second copy of the video would fail
  // here. The title has lost the spaces around it.
  expect(findPostedVideos('一碗粉')).toMatchObject([{ seconds: 4, status: 0 }]);
});

test('says that a video is already posted when the user posts its draft again', async () => {
  const content = { text: '半碗粉', videoPath: createFile('draft.mp4'), durationSeconds: 4 };
  const isClosedThere = new Promise<never>(() => {});
  // Waits only until `showResult` is called. Its promise never settles, so the first `postVideo`
  // call stays pending while the draft is posted again.
  await new Promise<void>((end) => void postVideo(content, () => (end(), isClosedThere)));
  // Moves the video from waiting for review (0) to published (1), so it is now in the second list
  // that `findPostedVideo` searches.
  findPostedVideos('半碗粉')[0]!.status = 1;
  await waitUntilChangeVisible();
  jest.mocked(showYesNoDialog).mockResolvedValueOnce(false);
  expect(await post(content)).toMatchObject({ isAlreadyShown: true });
  expect(jest.mocked(showYesNoDialog).mock.lastCall?.[1]).toBe('上一次提交的内容已经成功');
  expect(findPostedVideos('半碗粉')).toHaveLength(1);
});

test("doesn't upload the video again after the server has refused the post", async () => {
  sandbox.server.fakeReplies.add({ path: SUBMIT, body: { success: false, message: '今日发布已达上限' }, times: 1 });
  const content = {
    text: '二碗粉',
    videoPath: createFile('a.mp4'),
    coverPath: createFile('a.jpg'),
    durationSeconds: 4,
  };
  expect(await post(content)).toEqual({ title: '提交失败', message: '今日发布已达上限' });
  // One upload for the video and one for the chosen cover. Both URLs stay in `uploadTargets` until
  // a post succeeds, so the second attempt leaves the count at 2.
  expect(countUploads()).toBe(2);
  expect(await post(content)).toBeUndefined();
  expect(countUploads()).toBe(2);
  expect(findPostedVideos('二碗粉')).toHaveLength(1);
});

test.each([
  [
    "posts no video if the cover that the user has chosen can't be uploaded",
    'b.jpg',
    { title: '错误', message: '没有权限' },
    0,
  ],
  ["posts a video without a cover if the automatic cover can't be uploaded", undefined, undefined, 1],
])('%s', async (_title, cover, outcome, count) => {
  // The video is named `b.jpg.mp4` in one case and `undefined.mp4` in the other, so the second
  // case can't reuse the upload that the first one left behind.
  const content = {
    text: '三碗粉',
    videoPath: createFile(`${cover}.mp4`),
    coverPath: cover && createFile(cover),
    durationSeconds: 4,
  };
  jest.mocked(createThumbnail).mockResolvedValue(createFile('frame.jpg'));
  const credentials = '/api/public/videos/upload-credentials';
  // The video asks for credentials before the cover does. This reply is used up by the video, so
  // the refusal below reaches only the cover.
  sandbox.server.fakeReplies.add({ path: credentials, delayMs: 1, times: 1 });
  sandbox.server.fakeReplies.add({ path: credentials, body: { success: false, message: '没有权限' } });
  expect(await post(content)).toEqual(outcome);
  expect(findPostedVideos('三碗粉')).toHaveLength(count);
});
