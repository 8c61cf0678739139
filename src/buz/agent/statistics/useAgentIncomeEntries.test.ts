/*
 * Runs the hook against a simulated ledger and checks which pages it requests as well as what it
 * returns. The first test holds back the answers, so that it can look at the state between two
 * rounds of requests. The second switches between a refusal and data. Sign-in and visibility are
 * mocked, since the hook loads nothing without them.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { AgentLedgerEntry } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { useAgentIncomeEntries } from './useAgentIncomeEntries';

jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

/**
 * Must equal the page size in the hook, because the simulated server ignores the requested size
 * and cuts its pages by this one.
 */
const PAGE_SIZE = 500;
const YEAR = new Date().getFullYear();
/**
 * The date lies within the current year. For the period 'year', no entry is therefore old enough
 * to end the loading, which goes on until the total is reached.
 */
const income = (id: number) => ({ id, time: `${YEAR}-01-01`, amount: 1 }) as unknown as AgentLedgerEntry;

beforeEach(() => {
  jest
    .mocked(useAuth)
    .mockReturnValue({ ...sessionState(), isLoading: false, isLoggedIn: true } as ReturnType<typeof useAuth>);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
});

test('loads only new income when an agent returns to the statistics', async () => {
  let incomes = Array.from({ length: 3200 }, (_, index) => income(5000 - index));
  let requestedPages: number[] = [];
  let answer = () => {};
  let canRespond = new Promise<void>((resolve) => (answer = resolve));
  jest.spyOn(apiService, 'getBuzAgentWalletLedger').mockImplementation(async ({ page = 1 } = {}) => {
    requestedPages.push(page);
    await canRespond;
    const list = incomes.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
    return { success: true, data: { list, total: incomes.length } };
  });

  const { result, rerender } = renderHook(() => useAgentIncomeEntries('year', `${YEAR}-06-01`));
  // After each response, the loaded entries are shown while the next pages are loading.
  for (const [rows, pages] of [
    [undefined, 1],
    [500, 6],
    [3000, 7],
  ]) {
    await waitFor(() => expect([result.current.data?.rows.length, requestedPages.length]).toEqual([rows, pages]));
    const send = answer;
    // The next promise must be in place before `send` releases the waiting requests. Otherwise,
    // the following requests would await the resolved one and finish before the test could see the
    // state in between.
    canRespond = new Promise<void>((resolve) => (answer = resolve));
    send();
  }
  await waitFor(() => expect(result.current.data).toMatchObject({ hasOlderEntries: false, isComparable: true }));
  expect(result.current.data?.rows).toHaveLength(3200);
  // Page 1 brings 500 entries, pages 2 to 6 are requested together and raise this to 3000, and
  // page 7 holds the last 200.
  expect(requestedPages).toEqual([1, 2, 3, 4, 5, 6, 7]);
  // Resolves the last promise, so that the requests below are answered without waiting.
  answer();

  const returnToScreen = async () => {
    requestedPages = [];
    jest.mocked(useIsScreenVisible).mockReturnValue(false);
    rerender({});
    jest.mocked(useIsScreenVisible).mockReturnValue(true);
    rerender({});
    await waitFor(() => expect(result.current.data?.rows.map(({ id }) => id)).toEqual(incomes.map(({ id }) => id)));
  };
  incomes = [income(5001), ...incomes];
  await returnToScreen();
  // Page 1 now has one new entry and 499 known ones, and the total has also grown by one. The kept
  // entries therefore fit on without a gap.
  expect(requestedPages).toEqual([1]);

  // The removed entry isn't on the first page. The hook notices this by the total, and loads all pages again.
  incomes = incomes.filter(({ id }) => id !== 3000);
  await returnToScreen();
  expect(requestedPages.length).toBe(7);
});

test('shows a new agent empty statistics instead of the error 暂无记录', async () => {
  let response: Awaited<ReturnType<typeof apiService.getBuzAgentWalletLedger>> = {
    success: false,
    message: '暂无记录',
  };
  jest.spyOn(apiService, 'getBuzAgentWalletLedger').mockImplementation(async () => response);
  const { result } = renderHook(() => useAgentIncomeEntries('day', `${YEAR}-06-01`));
  await waitFor(() => expect(result.current).toMatchObject({ data: { rows: [] }, failure: undefined }));
  await act(async () => void (await result.current.reload()));
  expect(result.current).toMatchObject({ data: { rows: [] }, failure: undefined });

  const refusal = response;
  response = { success: true, data: { list: [income(1)], total: 1 } };
  await act(async () => void (await result.current.reload()));
  // The same refusal now counts as a failure, because an entry is already known. The entry stays
  // visible beside the message.
  response = refusal;
  await act(async () => void (await result.current.reload()));
  expect(result.current).toMatchObject({ data: { rows: [income(1)] }, failure: '暂无记录' });
});
