/*
 * Checks the order of the rows and the number of pages that `loadNewestFirst` loads, for lists
 * sorted either way.
 */
import type { PageOptions } from '../../api/core/fields';
import { loadNewestFirst } from './loadNewestFirst';

const rows = Array.from({ length: 45 }, (_, index) => ({
  id: index,
  // Two rows share each minute.
  time: `2026-05-01 10:${String(Math.floor(index / 2)).padStart(2, '0')}:00`,
}));

test.each([
  ['the newest', rows.toReversed(), 1],
  ['the oldest', rows, 3],
])('finds the newest entries in a list that begins with %s', async (_what, list, pagesRead) => {
  const read = jest.fn(async ({ page = 1, page_size = 20 }: PageOptions) => ({
    success: true,
    data: { list: list.slice((page - 1) * page_size, page * page_size), total: list.length },
  }));
  const { data } = await loadNewestFirst(read, ({ time }) => time);
  // Rows 43 and 42 share 10:21, so sorting by time alone would leave them as 42, 43 in the
  // oldest-first list.
  expect(data?.slice(0, 3).map(({ id }) => id)).toEqual([44, 43, 42]);
  expect(read).toHaveBeenCalledTimes(pagesRead);
});
