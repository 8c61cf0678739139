/*
 * Checks that a request that never ends can't hold up the list once another category is selected.
 * The hook runs with mocked visibility and sign-in, and the key decides which answer its loader
 * gets.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import type { ApiResult } from '../../api/core/ApiResult';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useItemList } from './useItemList';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

test('shows the newly selected category without waiting for the previous one', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest
    .mocked(useAuth)
    .mockReturnValue({ isLoading: false, isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  // The promise for 'all' never settles, so that load never reports its end. Only the load for
  // 'shop' can fill the list.
  const load = jest.fn((key: string): Promise<ApiResult<{ id: number }[]>> =>
    key === 'all' ? new Promise(() => {}) : Promise.resolve({ success: true, data: [{ id: 1 }] }),
  );
  const { result, rerender } = renderHook(({ key }: { key: string }) => useItemList(() => load(key), { key }), {
    initialProps: { key: 'all' },
  });
  // The first load must have started before the key changes, or there would be no outdated request
  // to test.
  await waitFor(() => expect(load).toHaveBeenCalledWith('all'));
  rerender({ key: 'shop' });
  await waitFor(() => expect(result.current.items).toEqual([{ id: 1 }]));
  // This would stay true if the unfinished load 1 still counted after load 2 replaced it as the
  // latest.
  expect(result.current.isLoading).toBe(false);
});
