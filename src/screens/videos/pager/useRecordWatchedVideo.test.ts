/*
 * Checks that a watched video reaches the history on the phone with its likes as the text they
 * came in.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import type { VideoItem } from '../../../api/base/videos';
import { getHistoryList } from '../../../services/shops/browseHistory';
import { useRecordWatchedVideo } from './useRecordWatchedVideo';

test('saves a watched video with its number of likes in the history', async () => {
  // With `isScreenVisible` false the view isn't reported, so the test needs no answer from the
  // server.
  renderHook(() => useRecordWatchedVideo({ id: '7', likes: '1.2万' } as VideoItem, false));
  await waitFor(async () => expect(await getHistoryList()).toMatchObject([{ itemId: '7', likes: '1.2万' }]));
});
