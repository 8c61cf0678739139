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

test('the phone book is read when people want it, again when they say so, and by itself only where something is missing', async () => {
  const read = jest.mocked(loadPhoneBookWithUsers);
  const { result, rerender } = renderHook(usePhoneBook, { initialProps: false });
  const turnTo = async (isWanted: boolean) => {
    rerender(isWanted);
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  };
  await turnTo(false);
  expect(read).not.toHaveBeenCalled();

  read.mockResolvedValue(bookOf('小顾', '暂时查不到'));
  await turnTo(true);
  await waitFor(() => expect(result.current.book?.failure).toBe('暂时查不到'));

  read.mockResolvedValue(bookOf('小顾'));
  await turnTo(false);
  await turnTo(true);
  await waitFor(() => expect(result.current.book).toEqual(bookOf('小顾')));

  read.mockResolvedValue(bookOf('小林'));
  await turnTo(false);
  await turnTo(true);
  expect(result.current.book).toEqual(bookOf('小顾'));
  await act(() => result.current.reload());
  expect(result.current.book).toEqual(bookOf('小林'));
});

test('whoever comes back from the settings finds the phone book once they have allowed it, and is asked nothing before', async () => {
  const read = jest.mocked(loadPhoneBookWithUsers).mockReset().mockResolvedValue({ access: 'blocked', items: [] });
  const { result } = renderHook(usePhoneBook, { initialProps: true });
  await waitFor(() => expect(result.current.book?.access).toBe('blocked'));
  const comeBack = () => act(async () => jest.mocked(onForeground).mock.calls.forEach(([hear]) => hear()));

  read.mockResolvedValue(bookOf('小顾'));
  jest.mocked(hasPhoneBookPermission).mockResolvedValue(false);
  await comeBack();
  expect(read).toHaveBeenCalledTimes(1);

  jest.mocked(hasPhoneBookPermission).mockResolvedValue(true);
  await comeBack();
  await waitFor(() => expect(result.current.book).toEqual(bookOf('小顾')));
});
