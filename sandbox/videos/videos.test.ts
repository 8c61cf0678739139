/*
 * Checks the demo videos of a running sandbox, partly through the app's own API client and partly
 * through the server's state, where the authors are found.
 */
import { apiService } from '../../src/api/ApiService';
import { sandboxPort } from '../../tests/addresses';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { PostedVideos } from './PostedVideos';

const sandbox = sandboxForEachTest();

test('neighbouring demo videos have different covers', async () => {
  const postedVideos = sandbox.server.getState(PostedVideos);
  const { data } = await apiService.getVideoFeed({ page: 1, page_size: 100 });
  const authors = new Set(postedVideos.findPublished().map(({ author }) => author));
  const pages = [data!, ...[...authors].map(postedVideos.findByAuthor)];
  // The feed comes first, then one page per author. Fixed lengths keep the cover check below from
  // passing on empty pages.
  expect(pages.map(({ length }) => length)).toEqual([45, 50, 10, 10, 10]);
  for (const page of pages) expect(page.filter(({ cover }, place) => cover === page[place - 1]?.cover)).toEqual([]);
});

test('the video files on the first page of the feed exist', async () => {
  const { data } = await apiService.getVideoFeed({ page: 1, page_size: 10 });
  // `video_url` is a path, but `fetch` in Node needs an absolute address.
  const answers = await Promise.all(data!.map(({ video_url }) => fetch(`http://127.0.0.1:${sandboxPort}${video_url}`)));
  expect(answers.map(({ status }) => status)).toEqual(data!.map(() => 200));
});
