/*
 * Checks that a like in the list's record is shown only if the list was loaded for the user who is
 * signed in now. The list belongs to 'lin' in both cases; only the signed-in user changes.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readFlag } from '../../../api/core/fields';
import { useAuth } from '../../../services/session/AuthContext';
import { useVideoDetails } from './useVideoDetails';

jest.mock('../../../services/session/AuthContext');

test.each([
  ['the same user', 'lin', true],
  ['another user', 'zhou', false],
])('shows a like from the video list only to the user who gave it: %s', async (_what, userKey, isLiked) => {
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey } as ReturnType<typeof useAuth>);
  // Never settles, so no detail arrives and `addDetail` has only the list's record to go by.
  const request = jest.spyOn(apiService, 'getVideoDetail').mockReturnValue(new Promise(() => {}));
  // The URL and the author are there, but `is_liked` is a number and not a boolean. The record
  // therefore counts as incomplete for both users, which brings about the request awaited below.
  const video = { id: '1', video_url: 'https://film.example/1.mp4', author_uuid: 'zhou', is_liked: 1 } as VideoItem;
  const { result } = renderHook(() => useVideoDetails({ listVersion: 0, videos: [video], index: 0, likesUser: 'lin' }));
  await waitFor(() => expect(request).toHaveBeenCalled());
  expect(readFlag(result.current.addDetail(video).is_liked)).toBe(isLiked);
});
