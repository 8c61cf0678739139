/*
 * Requests three photographs in turn while none gets ready, then compares which questions came up.
 */
import { act, renderHook } from '@testing-library/react-native';

import { showAlert } from '../platform/alerts/alert';
import { pickMedia } from '../platform/media/pickMedia';
import { useUploads } from './useUploads';

jest.mock('../platform/alerts/alert', () => ({ showAlert: jest.fn() }));
jest.mock('../platform/media/pickMedia', () => ({ pickMedia: jest.fn() }));

test('while one photograph is prepared, people choose the next, though no second one for its place', async () => {
  // Never settles, so the first 'front' stays unfinished; awaiting `upload` itself below would
  // hang the test.
  jest.mocked(pickMedia).mockReturnValue(new Promise(() => {}));
  const { result } = renderHook(() => useUploads(0));
  for (const place of ['front', 'front', 'back']) {
    await act(async () => void result.current.upload(place, { title: place, scope: 'card' }, jest.fn()));
    // Index 1 is the album choice. The repeated 'front' adds no alert, so this presses the earlier
    // button again.
    await act(async () => jest.mocked(showAlert).mock.lastCall?.[2]?.[1]?.onPress?.());
  }
  expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual(['front', 'back']);
});
