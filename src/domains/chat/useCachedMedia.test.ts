/*
 * Checks that useVideoCover tries a failed first frame again on the next mount and then reuses the
 * successful one, with thumbnails and downloads mocked.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { createThumbnail } from '../../platform/media/videoThumbnail';
import { ensureCachedMedia } from '../../services/chat/media/cachedMedia';
import type { Entry } from '../../services/chat/store/entries';
import { useVideoCover } from './useCachedMedia';

jest.mock('../../platform/media/videoThumbnail', () => ({ createThumbnail: jest.fn() }));
jest.mock('../../services/chat/media/cachedMedia', () => ({
  ensureCachedMedia: jest.fn(),
  subscribeToDownloadRules: () => () => {},
  needsTapToDownload: () => false,
}));

test('shows the first frame of a video that has no cover image', async () => {
  const videoUri = 'https://example.com/film.mp4';
  const show = () => renderHook(() => useVideoCover({ videoUri } as Entry));
  jest.mocked(createThumbnail).mockImplementation(async (address) => {
    if (address === videoUri) throw new Error('no range requests');
    return 'file:///frame.jpg';
  });
  // The first download resolves to the web address itself, so extractFirstFrame rethrows the
  // thumbnail error; the second yields a local file that the mocked createThumbnail accepts.
  jest.mocked(ensureCachedMedia).mockResolvedValueOnce(videoUri).mockResolvedValueOnce('file:///film.mp4');
  const first = show();
  await waitFor(() => expect(ensureCachedMedia).toHaveBeenCalledTimes(1));
  // Gives the rejection time to reach the catch that deletes the map entry, so that the second
  // mount starts a new attempt.
  await new Promise(setImmediate);
  expect(first.result.current).toBeUndefined();
  first.unmount();
  const second = show();
  await waitFor(() => expect(second.result.current).toBe('file:///frame.jpg'));
  second.unmount();
  const third = show();
  await waitFor(() => expect(third.result.current).toBe('file:///frame.jpg'));
  // Two, not three: the third mount gets the promise kept in firstFrames.
  expect(ensureCachedMedia).toHaveBeenCalledTimes(2);
});
