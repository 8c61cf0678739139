/*
 * Checks that a like change without a count updates the like but leaves the number from the
 * video's own record in place.
 */
import { act, renderHook } from '@testing-library/react-native';

import { appEvents } from '../../../services/appEvents';
import { useAuth } from '../../../services/session/AuthContext';
import { login, sessionState } from '../../../services/session/session';
import { useVideoLikes } from './useVideoLikes';

jest.mock('../../../services/session/AuthContext');
// Keeps the number of returns at 0, so the hook sees a screen that was never left.
jest.mock('./useReturnCount', () => ({ useReturnCount: () => 0 }));

test("keeps a video's number of likes if the server sends none", async () => {
  await login('token', { phone: '13800000001' });
  jest.mocked(useAuth).mockReturnValue(sessionState() as ReturnType<typeof useAuth>);
  const video = { id: '7', likes: '1.2万', is_liked: false };
  const { result } = renderHook(() => useVideoLikes(video, 0, async () => undefined));
  // An empty text stands for a missing count. `act` lets the state settle before the result is
  // read.
  await act(async () => appEvents.emit('videoLikeChanged', { id: video.id, isLiked: true, likes: '' }));
  expect(result.current.likeOf(video)).toEqual({ isLiked: true, likes: '1.2万' });
});
