/*
 * Checks how `loadAllPages` tells the end of a list from a gap when the server sends fewer rows
 * than requested. Page 1 brings 20 of 50 rows, and the reply to page 2 then decides whether these
 * rows pass for the whole list.
 */
import { loadAllPages } from './loadAllPages';

const ROWS = Array.from({ length: 50 }, (_, id) => ({ id }));

/** A server that sends at most 20 rows per page, however many are requested. */
const loadPage = async ({ page = 1 }) => ({
  success: true,
  data: { list: ROWS.slice((page - 1) * 20, page * 20), total: ROWS.length },
});

// The default page size is 50, so a total of 50 predicts a single page. Pages 2 and 3 are
// therefore requested one after the other, until 20 + 20 + 10 rows reach the total.
test('loads all rows although the server sends fewer rows per page than requested', async () => {
  expect(await loadAllPages(loadPage, { maxPages: 8 })).toEqual({ rows: ROWS });
});

test.each([
  ['an empty page', { success: true, data: { list: [] } }],
  ['an error', { success: false }],
  ['the same page again', { success: true, data: { list: ROWS.slice(0, 20), total: ROWS.length } }],
])('takes a short page for the last one if the server then sends %s', async (_, next) => {
  const load = jest.fn(async ({ page = 1 }) => (page === 1 ? loadPage({ page }) : next));
  expect(await loadAllPages<{ id: number }>(load, { maxPages: 8 })).toEqual({ rows: ROWS.slice(0, 20) });
  expect(load).toHaveBeenCalledTimes(2);
});

// Neither reply tells whether page 2 exists, so the short page can't be taken for the last one.
test.each([
  ['a lost connection', { success: false, outcomeUnknown: true }],
  ['a busy server', { success: false, notProcessed: true, message: 'Too Many Requests' }],
])('reports a list as incomplete after a short page and %s', async (_, next) => {
  const load = async ({ page = 1 }) => (page === 1 ? loadPage({ page }) : next);
  expect(await loadAllPages<{ id: number }>(load, { maxPages: 8 })).toMatchObject({ failure: next });
});
