/*
 * Checks how a displayed payment link reacts to later responses from the server. Each case first
 * loads a valid link, then retries once per listed account response, and finally compares the link
 * or the reason that is left.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { usePaymentLink } from './usePaymentLink';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

const LINK = 'https://pay.example/pay.html?share=7';
/**
 * Has no flag for a bound plate, so the link has to come from getMerchantPayQrUrl.
 */
const SHOP = { success: true, data: { merchant_id: 7, lianlian_sub_mchid: '4020' } as MerchantAccount };
const CODE = { success: true, data: { url: LINK } };

/**
 * Both failures have the same shape and differ only in their message, yet the first must keep a
 * displayed link and the second must remove it.
 */
const busy = { success: false, message: '系统繁忙，请稍后再试' };
const closed = { success: false, message: '店铺已停用' };

// The columns are the case's name, the account responses, the code responses and the expected
// result. Once a refusal has removed the link, a busy server doesn't bring it back, and its
// message becomes the reason.
test.each<[string, ApiResult<MerchantAccount>[], ApiResult<{ url: string }>[], object]>([
  ['the server is busy', [busy], [busy], { link: LINK }],
  ['the shop is closed', [closed], [CODE], { reason: closed.message }],
  ['the shop is closed, then the server is busy', [closed, busy], [CODE], { reason: busy.message }],
  ['the server refuses to send the code', [SHOP], [closed], { reason: closed.message }],
  [
    'the server refuses to send the code without a reason',
    [SHOP],
    [{ success: false }],
    { reason: expect.stringContaining('收款链接获取失败') },
  ],
  ['the server sends no code', [SHOP], [{ success: true }], { reason: expect.stringContaining('收款链接获取失败') }],
  [
    'the server sends no code, then it is busy',
    [SHOP, SHOP],
    [{ success: true }, busy],
    { reason: expect.stringContaining('收款链接获取失败') },
  ],
])('keeps showing the payment code until the server says that it is invalid: %s', async (what, shops, codes, shown) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The case's name serves as user key, so each case runs as a different user.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: what } as ReturnType<typeof useAuth>);
  const shop = jest.spyOn(apiService, 'getMerchantAccount').mockResolvedValue(SHOP);
  const code = jest.spyOn(apiService, 'getMerchantPayQrUrl').mockResolvedValue(CODE);
  const { result } = renderHook(() => usePaymentLink(useMerchantAccount()));
  await waitFor(() => expect(result.current.link).toBe(LINK));

  for (const [turn, response] of shops.entries()) {
    shop.mockResolvedValue(response);
    // A turn without its own code response gets the valid one, as in the second turn of the case
    // that ends with a busy server after a closed shop.
    code.mockResolvedValue(codes[turn] ?? CODE);
    await act(async () => result.current.retry());
  }
  expect(result.current).toMatchObject(shown);
  // toMatchObject ignores additional fields, so this makes sure that no link remains beside a
  // reason.
  expect(result.current.link).toBe('link' in shown ? LINK : undefined);
});
