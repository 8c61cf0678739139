/*
 * Lets the request for the verified name fail in two ways and checks what the hook makes of each:
 * a plain refusal becomes an empty name and ID number, while a request that wasn't processed
 * leaves no data and passes its message on as the failure.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../api/ApiService';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useVerifiedIdentity } from './useVerifiedIdentity';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

test.each([
  ['not if the user has none', { message: '未找到记录' }, { data: { realName: '', idCard: '' } }],
  ['too many requests', { message: '请求过于频繁', notProcessed: true }, { data: undefined, failure: '请求过于频繁' }],
])("shows an error only if the user's verified name fails to load: %s", async (what, response, expected) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The case's title doubles as the user key, so each case runs as a different user.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: what } as ReturnType<typeof useAuth>);
  jest.spyOn(apiService, 'getRealnameIdCardForMerchant').mockResolvedValue({ success: false, ...response });
  const { result } = renderHook(useVerifiedIdentity);
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  expect(result.current).toMatchObject(expected);
});
