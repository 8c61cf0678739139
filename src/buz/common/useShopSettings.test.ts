import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { ShopSettings } from '../../api/account/shopSettings';
import { apiService } from '../../api/ApiService';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useShopSettings } from './useShopSettings';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

test('a shop of whose settings the platform had refused to tell is asked for them once more before it opens', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'chen' } as ReturnType<typeof useAuth>);
  const asked = jest.spyOn(apiService, 'getShopSettings');
  asked.mockResolvedValueOnce({ success: false, message: '查询失败' });
  const { result } = renderHook(useShopSettings);
  await waitFor(() => expect(result.current.data).toEqual({}));

  const settings = { offline_profit_ratio: 5 } as ShopSettings;
  asked.mockResolvedValueOnce({ success: true, data: settings });
  expect(await act(() => result.current.ensureLoaded(createDialogOrigin()))).toEqual(settings);
  expect(await act(() => result.current.ensureLoaded(createDialogOrigin()))).toEqual(settings);
  expect(asked).toHaveBeenCalledTimes(2);
});
