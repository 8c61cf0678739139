/*
 * Checks what a press does when the list of favorites is refused. A refusal that means there are
 * none yet lets the video be added, while any other failure must end in an alert, because adding
 * blindly could create a second record. Both cases run through the real toggle, with the requests
 * and the alert replaced.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { presentAlert } from '../../../platform/alerts/alert';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { login, sessionState } from '../../../services/session/session';
import { useVideoFavorites } from './useVideoFavorites';

jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

test.each([
  ['暂无收藏', true],
  ['系统繁忙，请稍后再试', false],
])('adds a video to the favorites only if the existing ones could be loaded: %s → %j', async (message, isMarked) => {
  // Signs in for real, so that the mocked `useAuth` can hand out the actual state of the session.
  await login('token', { phone: '13800000001' });
  jest.mocked(useAuth).mockReturnValue(sessionState() as ReturnType<typeof useAuth>);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The mock is shared by both cases, and an alert left over from one would count in the other.
  jest.mocked(presentAlert).mockClear();
  jest.spyOn(apiService, 'getFavorites').mockResolvedValue({ success: false, message });
  const add = jest.spyOn(apiService, 'addFavorite').mockResolvedValue({ success: true });
  // Spying on a method that is already spied on yields the same mock, with its earlier calls.
  add.mockClear();

  const { result } = renderHook(() => useVideoFavorites(1));
  // The server sends null if a video has no title or cover.
  const video = { id: '7', title: null, cover: null } as unknown as VideoItem;
  act(() => result.current.toggleFavorite(video));
  // Each press ends either with a request or with an alert.
  await waitFor(() => expect(add.mock.calls.length + jest.mocked(presentAlert).mock.calls.length).toBe(1));
  const sent = add.mock.calls.map(([{ item_name, item_image }]) => [item_name, item_image]);
  // Null titles and covers go out as empty text. In the second case nothing may have been sent at
  // all.
  expect(sent).toEqual(isMarked ? [['', '']] : []);
  // Every load fails here, even the one after adding, so the mark can only come from what the hook
  // stores itself once the request has succeeded.
  await waitFor(() => expect(result.current.isFavorite(video)).toBe(isMarked));
});
