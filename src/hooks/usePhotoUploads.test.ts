/*
 * Runs the upload hook against a mocked dialog and picker. Each test starts an upload, presses a
 * button of the newest dialog, and then checks which dialogs appeared or what the picker was asked
 * for.
 */
import { act, renderHook } from '@testing-library/react-native';

import { presentAlert } from '../platform/alerts/alert';
import { pickMedia } from '../platform/media/pickMedia';
import { usePhotoUploads } from './usePhotoUploads';

jest.mock('../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../platform/media/pickMedia', () => ({ pickMedia: jest.fn() }));

test('lets the user choose the next photo while the first one is being prepared', async () => {
  // This promise never settles, so a slot stays occupied once its picker has opened.
  jest.mocked(pickMedia).mockReturnValue(new Promise(() => {}));
  const { result } = renderHook(() => usePhotoUploads(0));
  for (const place of ['front', 'front', 'back']) {
    await act(async () => void result.current.upload(place, { title: place, scope: 'card' }, jest.fn()));
    // Argument 2 holds the buttons, and button 1 is the album. The second 'front' opens no dialog,
    // so this presses the old button again, which has no effect.
    await act(async () => jest.mocked(presentAlert).mock.lastCall?.[2]?.[1]?.onPress?.());
  }
  expect(jest.mocked(presentAlert).mock.calls.map(([title]) => title)).toEqual(['front', 'back']);
});

test.each([
  ['camera', 0, { maxWidth: 1200, maxHeight: 1200 }],
  ['album', 1, { maxWidth: 1200, maxHeight: 400, crop: { width: 1200, height: 400 } }],
])('crops a cover photo only if it comes from the album: %s', async (_what, source, photos) => {
  // An empty choice ends the upload right after the picker.
  jest.mocked(pickMedia).mockResolvedValue([]);
  const { result } = renderHook(() => usePhotoUploads(0));
  const cover = {
    title: '封面',
    scope: 'cover',
    cropping: true,
    compressImageMaxWidth: 1200,
    compressImageMaxHeight: 400,
  };
  await act(async () => void result.current.upload('cover', cover, jest.fn()));
  await act(async () => jest.mocked(presentAlert).mock.lastCall?.[2]?.[source]?.onPress?.());
  // For the camera, the width 1200 replaces the height limit 400, and `crop` is absent.
  expect(pickMedia).toHaveBeenLastCalledWith(expect.objectContaining({ photos: { quality: 0.8, ...photos } }));
});
