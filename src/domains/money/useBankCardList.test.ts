/*
 * Checks how the list of bank cards behaves when requests succeed, fail or are refused. Each test
 * passes its own fake requests to the hook, waits for the first load, and then reads the list, the
 * loaded data or the question in the dialog. Screen visibility, the session and the dialogs are
 * mocked.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { showConfirm } from '../../platform/alerts/dialogs';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useBankCardList, type BankCardApi } from './useBankCardList';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');
jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
// Answers every question with yes, since `remove` stops before its request if the user declines.
jest.mock('../../platform/alerts/dialogs', () => ({ showConfirm: jest.fn(async () => true) }));

test('removes a deleted card from the list although the list fails to reload', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  type Card = { id: number; bankName: string; isDefault: boolean };
  const cardOf = (id: number, isDefault = false): Card => ({ id, bankName: `第${id}银行`, isDefault });
  const done = async () => ({ success: true });
  // The first load returns three cards and each later one fails. The expected list can therefore
  // only come from the update on the screen: removing card 1 leaves 2 and 3, then card 3 becomes
  // the default.
  const api: BankCardApi<Card> = {
    list: jest
      .fn(async (): Promise<ApiResult<Rows<Card>>> => ({ success: false, outcomeUnknown: true }))
      .mockResolvedValueOnce({ success: true, data: { list: [cardOf(1, true), cardOf(2), cardOf(3)] } }),
    remove: done,
    makeDefault: done,
    removeConfirmation: { title: '', text: () => '', yes: '' },
  };
  const { result } = renderHook(() => useBankCardList(api));
  // The cards must be loaded first, because a change is applied to the rows already on the screen.
  await waitFor(() => expect(result.current.list).toHaveLength(3));
  await act(() => result.current.remove(cardOf(1, true)));
  await act(() => result.current.makeDefault(cardOf(3)));
  expect(result.current.list).toEqual([cardOf(2), cardOf(3, true)]);
});

test.each([
  ['山城银行', '删除山城银行的卡？'],
  [null, '删除卡？'],
])('names the bank in the question before a card is deleted: %s → %s', async (bankName, question) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  // The cast lets `null` through as a bank name. It becomes an empty prefix, so the question reads
  // "删除卡？" without a stray 的.
  const card = { id: 1, bankName: bankName as string, isDefault: true };
  const done = async () => ({ success: true });
  const list = async () => ({ success: true, data: { list: [card] } });
  const removeConfirmation = { title: '', text: (bank: string) => `删除${bank}卡？`, yes: '' };
  const { result } = renderHook(() => useBankCardList({ list, remove: done, makeDefault: done, removeConfirmation }));
  await waitFor(() => expect(result.current.list).toHaveLength(1));
  await act(() => result.current.remove(card));
  // The mock is shared by both cases, so only its last call belongs to this one. The third
  // argument is the question, after the origin and the title.
  expect(jest.mocked(showConfirm).mock.lastCall?.[2]).toBe(question);
});

test('shows an empty list instead of an error to users without a bank card', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  const refuse = async () => ({ success: false, message: '未绑定银行卡' });
  const removeConfirmation = { title: '', text: () => '', yes: '' };
  const { result } = renderHook(() =>
    useBankCardList({ list: refuse, remove: refuse, makeDefault: refuse, removeConfirmation }),
  );
  // Looks at the loaded data itself, because `list` is built by `readRows` even when there is no
  // data.
  await waitFor(() => expect(result.current.screenData.data).toEqual({ list: [] }));
});
