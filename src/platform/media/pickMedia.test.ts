/*
 * Runs `pickMedia` against an imitated image picker that reads `mockPhone` at each call. The tests
 * change that object, the platform or the dialog's answer, then check the returned files or the
 * error text. Changes to `mockPhone` stay in place for later tests, so the order of the tests
 * matters.
 */
import type { ImagePickerOptions } from 'expo-image-picker';
import { Platform } from 'react-native';

import { showConfirm } from '../alerts/dialogs';
import { pickMedia } from './pickMedia';

/** An older Android whose album ignores the limit: extra photos are only dropped after the user has picked them. */
const mockPhone = {
  mayFilm: true,
  mayStore: true,
  /** Resolves when the phone returns the picked files. */
  handsOver: Promise.resolve(),
  chosen: Array.from({ length: 12 }, (_, index) => ({ uri: `file:///${index}.jpg` })),
};
jest.mock('expo-image-picker', () => ({
  ...jest.requireActual('expo-image-picker'),
  getCameraPermissionsAsync: async () => ({ granted: mockPhone.mayFilm }),
  // Never granted beforehand, so access to the storage depends on the answer to the request.
  getMediaLibraryPermissionsAsync: async () => ({ granted: false }),
  requestCameraPermissionsAsync: async () => ({ granted: mockPhone.mayFilm }),
  requestMediaLibraryPermissionsAsync: async () => ({ granted: mockPhone.mayStore }),
  launchImageLibraryAsync: async ({ selectionLimit }: ImagePickerOptions) => {
    await mockPhone.handsOver;
    // A limit of 0 or none becomes `Infinity`, so all 12 files come back.
    return { assets: mockPhone.chosen.slice(0, selectionLimit || Infinity) };
  },
  launchCameraAsync: async () => {
    // This text lacks the words that the test expects, so the test only passes if `pickMedia`
    // checks the permission before it launches the camera.
    if (!mockPhone.mayStore) throw new Error('User rejected permissions');
    return { assets: mockPhone.chosen.slice(0, 1) };
  },
}));

jest.mock('../alerts/dialogs', () => ({ showConfirm: jest.fn() }));

const onAndroid = (level: number) => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(level);
};

test("reports that the user has chosen too many photos if the album doesn't limit them", async () => {
  // 31 is below 33, so `pickMedia` passes a limit of 0, gets 12 photos, calls `onTooMany` and
  // keeps the first 9.
  onAndroid(31);
  const onTooMany = jest.fn();
  expect(await pickMedia({ from: 'album', kind: 'photo', count: 9, onTooMany })).toHaveLength(9);
  expect(onTooMany).toHaveBeenCalledTimes(1);
});

test('on Android 9, explains that taking a photo needs access to the storage', async () => {
  onAndroid(28);
  const take = () => pickMedia({ from: 'camera', kind: 'photo' });
  expect(await take()).toHaveLength(1);
  mockPhone.mayStore = false;
  await expect(take()).rejects.toThrow('存储空间');
});

test('after a refusal, explains that a video needs the camera and the microphone', async () => {
  mockPhone.mayFilm = false;
  const take = (kind: 'photo' | 'video') => pickMedia({ from: 'camera', kind });
  await expect(take('photo')).rejects.toThrow('需要相机权限才能拍照');
  await expect(take('video')).rejects.toThrow('需要相机和麦克风权限');
});

// `came` holds the number of files that each call returns, in order: after waiting, the first call
// gets the video, otherwise the second.
test.each([
  ['waits', false, [1, 0]],
  ['chooses again', true, [0, 1]],
])('lets the user choose another video while the first one is loading: user %s', async (_what, isAnew, came) => {
  let handOver = () => {};
  mockPhone.handsOver = new Promise((resolve) => (handOver = resolve));
  jest.mocked(showConfirm).mockResolvedValue(isAnew);
  const choose = () => pickMedia({ from: 'album', kind: 'video' });
  const choices = [choose(), choose()];
  // Wait for the dialog's answer before handing over the files, so that the user decides while the
  // first video is still pending.
  await jest.mocked(showConfirm).mock.results.at(-1)?.value;
  // The first video may have been meant for another chat. So the dialog must say that it won't be used at all.
  expect(jest.mocked(showConfirm).mock.lastCall?.[2]).toContain('尚未读取完的内容不会再使用');
  handOver();
  expect((await Promise.all(choices)).map(({ length }) => length)).toEqual(came);
});
