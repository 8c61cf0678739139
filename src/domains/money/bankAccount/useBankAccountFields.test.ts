/*
 * Renders the hook together with a piece of state that acts as the form, then calls its setters as
 * a user's input would. Each change is merged into that state and rendered again, so a later call
 * sees the result of the earlier ones. The first table covers when a chosen bank survives edits of
 * the card number, the second which number is taken from a pasted text. The last test follows a
 * bank lookup through the mocked server request.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { useAuth } from '../../../services/session/AuthContext';
import {
  EMPTY_BANK_ACCOUNT,
  useBankAccountFields,
  type BankAccount,
  type BankAccountState,
} from './useBankAccountFields';

jest.mock('../../../services/session/AuthContext');
// The hook looks up banks only for a signed-in user, so without this `lookUp` would not be called.
jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true } as ReturnType<typeof useAuth>);

/** The server finds banks only for card numbers that begin with 6228. */
const lookUp = jest
  .spyOn(apiService, 'getBankCardBin')
  .mockImplementation(async (number) =>
    number.startsWith('6228')
      ? { success: true, data: { bankName: '山城银行', bankCode: '03120000' } }
      : { success: false, message: '未识别到发卡银行' },
  );

const renderAccount = (stored: Partial<BankAccount>, options?: Parameters<typeof useBankAccountFields>[2]) =>
  renderHook(() => {
    // The hook only reports partial changes, so the account has to live here. Merging keeps the
    // fields that a change doesn't name.
    const [account, setAccount] = useState({ ...EMPTY_BANK_ACCOUNT, ...stored });
    return useBankAccountFields(account, (changes) => setAccount((present) => ({ ...present, ...changes })), options);
  }).result;

const SAVED = { cardNumber: '6212 2600 1234', bankName: '云岭银行', bankCode: '03130000', cnapsName: '云岭银行一支行' };

/**
 * A step receives the hook's state when it runs, because the table below is built before anything
 * is rendered.
 */
type Step = (account: BankAccountState) => void;
const typeNumber =
  (number: string): Step =>
  (account) =>
    account.setCardNumber(number);
const expectNumber =
  (number: string): Step =>
  ({ account }) =>
    expect(account.cardNumber).toBe(number);
const chooseBank: Step = (account) => account.setBank('云岭银行', '03130000');
const chooseSaved: Step = (account) => account.setAccount(SAVED);

// A bank chosen while the number is empty stays as long as each number continues the last: "62126"
// starts with "6", but "6217" doesn't start with "6212". A stored bank doesn't count as chosen
// first, so even four new digits remove it. With 19 digits, a 20th is ignored for the lookup, so
// the bank stays although the number shown changes.
test.each<[string, Partial<BankAccount>, Step[], string]>([
  ['removed when a digit of the saved number changes', SAVED, [typeNumber('6212 2600 1235')], ''],
  ['removed when the number of a chosen card changes', {}, [chooseSaved, typeNumber('6212 2600 1234 5')], ''],
  ['kept when the user types a space', SAVED, [typeNumber('6212 2600 1234 ')], '云岭银行'],
  [
    'kept when the user types the number after choosing the bank',
    {},
    [chooseBank, typeNumber('6'), typeNumber('62 126')],
    '云岭银行',
  ],
  ['removed when another number follows', {}, [chooseBank, typeNumber('6212'), typeNumber('6217')], ''],
  [
    'kept when the user types and deletes an extra digit',
    { ...SAVED, cardNumber: '6222 0212 3456 7890 123' },
    [
      typeNumber('6222 0212 3456 7890 1234'),
      expectNumber('6222 0212 3456 7890 1234'),
      typeNumber('6222 0212 3456 7890 123'),
    ],
    '云岭银行',
  ],
  ['removed when no bank is known for the new number', { ...SAVED, cardNumber: '' }, [typeNumber('6212')], ''],
])('keeps the chosen bank only while it fits the card number: %s', (_what, stored, steps, bankName) => {
  const account = renderAccount(stored, { keepsBank: true });
  // Each step needs its own `act` and a fresh `account.current`, or it would compare with the
  // number from before the previous step.
  for (const step of steps) act(() => step(account.current));
  const bankCode = bankName && '03130000';
  expect(account.current.account).toMatchObject({ bankName, bankCode });
});

// An 18-digit ID number also has the length of a card number, so only the label 卡号 decides there.
// In "账号和行号：", the search that avoids other labels finds nothing, and the second search takes the
// first number.
test.each([
  ['户名：林晓雨 卡号：6222 0212 3456 7890 123', false, '6222 0212 3456 7890 123'],
  ['6222021234567890123 林晓雨 13800138000', false, '6222 0212 3456 7890 123'],
  ['林晓雨 身份证号：520115199302071131 卡号：6222021234567890123', false, '6222 0212 3456 7890 123'],
  ['6222 0212 3456 7890  123', false, '6222 0212 3456 7890 123'],
  ['６２２２ 0212', false, '6222 0212'],
  ['开户行及账号：山城银行贵阳城北支行 5200 1433 6360 5000 1234', true, '5200 1433 6360 5000 1234'],
  ['户名：慢时光餐饮 账号：5200 1433 6360 5000 1234 行号：105701002345', true, '5200 1433 6360 5000 1234'],
  ['税号：91520115MA6DLTLA9B\n开户行：山城银行\n帐号: 133012345678\n电话：0851-85555555', true, '1330 1234 5678'],
  ['税号：91520115MA6DLTLA9B\n银行账户：52001433636050001234', true, '5200 1433 6360 5000 1234'],
  ['账号信息\n税号：91520115MA6DLTLA9B\n行 号：105701002345\n账 号：133012345678', true, '1330 1234 5678'],
  ['账号和行号：133012345678，105701002345', true, '1330 1234 5678'],
  ['户名\t账号\t开户行\t行号\n慢时光餐饮\t133012345678\t山城银行\t105701002345', true, '1330 1234 5678'],
  ['FTN7300 1234-5678', true, 'FTN73001234-5678'],
])('finds the bank account number in a pasted text: "%s"', (pasted, isCompanyAccount, cardNumber) => {
  const account = renderAccount({}, { isCompanyAccount });
  act(() => account.current.setCardNumber(pasted));
  expect(account.current.account.cardNumber).toBe(cardNumber);
});

test('marks a bank as recognized only while it belongs to the typed card number', async () => {
  const account = renderAccount(SAVED);
  expect(account.current.isBankRecognized).toBe(false);
  act(() => account.current.setCardNumber('6228 4800'));
  await waitFor(() =>
    expect(account.current).toMatchObject({ isBankRecognized: true, account: { bankName: '山城银行' } }),
  );
  act(() => account.current.setCardNumber('6212 2600'));
  expect(account.current).toMatchObject({ isBankRecognized: false, account: { bankName: '', bankCode: '' } });
  // Wait for the request and then for its end. Otherwise the last check could pass before the
  // response had a chance to change the bank.
  await waitFor(() => expect(lookUp).toHaveBeenLastCalledWith('62122600'));
  await waitFor(() => expect(account.current.isLookingUpBank).toBe(false));
  expect(account.current).toMatchObject({ isBankRecognized: false, account: { bankName: '' } });
});
