/*
 * Checks that `ensureLoaded` requests shop settings again after a refused load, and then reuses
 * what it has loaded. Both requests are answered in turn by the mocked `getShopSettings`.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { ShopSettings } from '../../api/account/shopSettings';
import { apiService } from '../../api/ApiService';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useShopSettings } from './useShopSettings';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

test('loads missing shop settings again before the merchant can edit them', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'chen' } as ReturnType<typeof useAuth>);
  const request = jest.spyOn(apiService, 'getShopSettings');
  request.mockResolvedValueOnce({ success: false, message: '查询失败' });
  const { result } = renderHook(useShopSettings);
  // `whenRefused` turns the refusal into an empty object, which `ensureLoaded` treats as not
  // loaded.
  await waitFor(() => expect(result.current.data).toEqual({}));

  const settings = { offline_profit_ratio: 5 } as ShopSettings;
  request.mockResolvedValueOnce({ success: true, data: settings });
  expect(await act(() => result.current.ensureLoaded(createDialogOrigin()))).toEqual(settings);
  // `result.current` is read anew, because the earlier function would still see the empty
  // settings.
  expect(await act(() => result.current.ensureLoaded(createDialogOrigin()))).toEqual(settings);
  // One request for the refused load and one for the first `ensureLoaded`; the second call adds
  // none.
  expect(request).toHaveBeenCalledTimes(2);
});
