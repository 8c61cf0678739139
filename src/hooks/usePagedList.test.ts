import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { ApiResult, PagedList } from '../api/core/ApiResult';
import { showAlert } from '../platform/alert';
import { usePagedList } from './usePagedList';

jest.mock('../platform/alert', () => ({ showAlert: jest.fn() }));

const OFFLINE = { success: false, message: '网络连接失败' };

test('a list that a page is missing from keeps what it has, says so, and goes on from there', async () => {
  let online = true;
  const load = async (page: number): Promise<ApiResult<PagedList<number>>> =>
    online ? { success: true, data: { list: [page], total: 3, page, pageSize: 1 } } : OFFLINE;
  const { result } = renderHook(() => usePagedList(load));
  await waitFor(() => expect(result.current.items).toEqual([1]));

  online = false;
  await act(async () => result.current.loadMore());
  expect(result.current).toMatchObject({ items: [1], phase: 'ready', incomplete: true, message: '网络连接失败' });
  await act(async () => result.current.refresh());
  expect(result.current).toMatchObject({ items: [1], phase: 'ready', refreshing: false });
  expect(showAlert).toHaveBeenCalledWith('提示', '网络连接失败');

  online = true;
  await act(async () => result.current.loadMore());
  expect(result.current).toMatchObject({ items: [1, 2], incomplete: false });
});
