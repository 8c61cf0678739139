/*
 * Makes the feed load page 2 twice and checks that its videos still appear only once. The mocked
 * feed holds back page 2 until `arrive` is called, and a network reconnect then asks for more
 * before the hook has rendered the videos that came.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { onNetworkReconnect } from '../../../platform/device/network';
import { useAuth } from '../../../services/session/AuthContext';
import { useVideoList } from './useVideoList';

jest.mock('../../../platform/device/network', () => ({ onNetworkReconnect: jest.fn(() => () => {}) }));
jest.mock('../../../services/session/AuthContext');

/**
 * Page 1 has the ids 20 to 39 and page 2 has 40 to 59, so different pages never share a video.
 */
const page = (number: number) => {
  const list = Array.from({ length: 20 }, (_, index) => ({ id: String(20 * number + index) }) as VideoItem);
  return { success: true, data: list };
};

test('shows each video only once if a page is loaded twice', async () => {
  jest.mocked(useAuth).mockReturnValue({ isLoading: false, userKey: 'lin' } as ReturnType<typeof useAuth>);
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  const feed = jest.spyOn(apiService, 'getVideoFeed').mockImplementation(async ({ page: number = 1 } = {}) => {
    if (number === 2) await arrival;
    return page(number);
  });
  const { result } = renderHook(() => useVideoList([], 0, true));
  await waitFor(() => expect(result.current.phase).toBe('ready'));
  // Index 18 is among the last three of 20 videos, so page 2 is requested.
  await act(async () => result.current.showPage(18));
  const reconnect = jest.mocked(onNetworkReconnect).mock.lastCall![0];
  await act(async () => {
    arrive();
    // Lets the first load finish. While it runs, a reconnect would start no second request.
    await new Promise(setImmediate);
    // The videos that have arrived aren't rendered yet.
    reconnect();
  });
  // The second 2 proves that the page really was loaded twice.
  expect(feed.mock.calls.map(([asked]) => asked?.page)).toEqual([1, 2, 2]);
  expect(result.current.videos.map(({ id }) => id)).toEqual([...page(1).data, ...page(2).data].map(({ id }) => id));
});
