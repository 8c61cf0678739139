/*
 * Checks when the hook reads the phone's contacts, with the loader, the permission check and the
 * foreground events all mocked. The first test opens and closes the tab by changing the hook's
 * argument, and the second calls the registered foreground listeners. Both change what the loader
 * returns and then look at the book, which shows whether a new read took place.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { onForeground } from '../../../platform/device/foreground';
import { hasPhoneBookPermission } from '../../../platform/device/phoneBook';
import { loadPhoneBookWithUsers, type MatchedPhoneBook } from '../../../services/people/phoneBook';
import { usePhoneBook } from './usePhoneBook';

jest.mock('../../../services/people/phoneBook', () => ({ loadPhoneBookWithUsers: jest.fn() }));
jest.mock('../../../platform/device/foreground', () => ({ onForeground: jest.fn(() => () => {}) }));
jest.mock('../../../platform/device/phoneBook', () => ({ hasPhoneBookPermission: jest.fn() }));

const bookOf = (name: string, failure?: string): MatchedPhoneBook => ({
  access: 'granted',
  items: [{ id: name, name, phone: '13800000001', normalizedPhone: '13800000001' }],
  failure,
});

test("reads the phone's contacts only when the user opens their tab", async () => {
  const loadContacts = jest.mocked(loadPhoneBookWithUsers);
  const { result, rerender } = renderHook(usePhoneBook, { initialProps: false });
  const setTabOpen = async (isOpen: boolean) => {
    rerender(isOpen);
    // The timer lets pending promises finish inside act, so a check that nothing was loaded does
    // not simply come too early.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  };
  await setTabOpen(false);
  expect(loadContacts).not.toHaveBeenCalled();

  // A book with a failure does not count as known, so the next visit has to read again.
  loadContacts.mockResolvedValue(bookOf('小顾', '暂时查不到'));
  await setTabOpen(true);
  await waitFor(() => expect(result.current.book?.failure).toBe('暂时查不到'));

  loadContacts.mockResolvedValue(bookOf('小顾'));
  await setTabOpen(false);
  await setTabOpen(true);
  await waitFor(() => expect(result.current.book).toEqual(bookOf('小顾')));

  // The last book has items and no failure. Another visit must therefore keep it, and only reload
  // brings in the new name.
  loadContacts.mockResolvedValue(bookOf('小林'));
  await setTabOpen(false);
  await setTabOpen(true);
  expect(result.current.book).toEqual(bookOf('小顾'));
  await act(() => result.current.reload());
  expect(result.current.book).toEqual(bookOf('小林'));
});

test("reads the phone's contacts once the user has allowed it in the phone's settings", async () => {
  // The reset drops the calls made by the first test, so the count below starts from zero.
  const loadContacts = jest
    .mocked(loadPhoneBookWithUsers)
    .mockReset()
    .mockResolvedValue({ access: 'blocked', items: [] });
  const { result } = renderHook(usePhoneBook, { initialProps: true });
  await waitFor(() => expect(result.current.book?.access).toBe('blocked'));
  const comeBack = () => act(async () => jest.mocked(onForeground).mock.calls.forEach(([listener]) => listener()));

  loadContacts.mockResolvedValue(bookOf('小顾'));
  // Without the permission the hook stops before loading, which leaves the single call from
  // mounting.
  jest.mocked(hasPhoneBookPermission).mockResolvedValue(false);
  await comeBack();
  expect(loadContacts).toHaveBeenCalledTimes(1);

  jest.mocked(hasPhoneBookPermission).mockResolvedValue(true);
  await comeBack();
  await waitFor(() => expect(result.current.book).toEqual(bookOf('小顾')));
});
