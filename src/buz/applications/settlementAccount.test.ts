/*
 * Checks that typing a new account number drops the old bank from the application body. Each test
 * turns a stored record into form values and passes them to `open`, which runs the settlement hook
 * on live state. It then changes the number with `write` and builds the body from the current
 * values. The merchant body must have null for the old bank, while the agent body has an empty
 * `bank_name` and null branch fields.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';

import type { BankAccountState } from '../../domains/money/bankAccount/useBankAccountFields';
import { useAuth } from '../../services/session/AuthContext';
import * as agent from './agent/agentApplication';
import { useAgentSettlementFields as useAgentAccount } from './agent/useAgentSettlementFields';
import * as merchant from './merchant/applicationBody';
import { formFromRecord as merchantFormOf } from './merchant/applicationRecord';
import { useMerchantSettlementFields as useMerchantAccount } from './merchant/useMerchantSettlementFields';

jest.mock('../../services/session/AuthContext');
// Set once for the whole file, so code that calls `useAuth` in these tests sees a signed-out user.
jest.mocked(useAuth).mockReturnValue({ isLoggedIn: false } as ReturnType<typeof useAuth>);

const REGION = { cityId: 520100, districtId: 520115 };
const FACTS = {
  ...REGION,
  holder: { realName: '', idCard: '' },
  hasReferrer: true,
  isCatering: false,
  qualifications: [],
};

/** Renders the bank account fields with the form of a rejected application. `write` types a new card number. */
function open<Values extends object>(
  refused: Values,
  useAccount: (form: { values: Values; change: (changes: object) => void }) => BankAccountState,
) {
  // The state lives inside the rendered callback, so each change renders the hook again with the
  // new values, as in a real form.
  const { result } = renderHook(() => {
    const [values, setValues] = useState(refused);
    // Merging into the latest state keeps the other fields when the hook changes only a few of
    // them.
    const change = (changes: object) => setValues((present) => ({ ...present, ...changes }));
    return { values, account: useAccount({ values, change }) };
  });
  // `result.current` is read at the time of the call, so `write` uses the setter from the latest
  // render.
  return { write: (number: string) => act(() => result.current.account.setCardNumber(number)), result };
}

const BRANCH = { cnaps_code: '313701098010', cnaps_name: '山城银行花果街支行' };

test("removes the old bank's name when a merchant changes the number of their bank card", () => {
  const card = { legal_representative_bank_card: '6228480012345676021', settlement_bank_name: '山城银行' };
  const record = { id: 1, ...card, settlement_bank_code: '03120000', ...BRANCH };
  const { write, result } = open(merchantFormOf(record), (form) => useMerchantAccount(form, 'legal_person'));
  const sent = () => merchant.buildApplicationBody(result.current.values, FACTS);
  // This first check proves that the bank reaches the body at all. Otherwise the nulls below could
  // pass without anything having been removed.
  expect(sent()).toMatchObject({ ...card, settlement_bank_code: '03120000', ...BRANCH });
  // The number is typed with spaces but must arrive as 6228480012345676022. Only its last digit
  // differs from the stored number.
  write('6228 4800 1234 5676 022');
  expect(sent()).toMatchObject({
    legal_representative_bank_card: '6228480012345676022',
    settlement_bank_name: null,
    settlement_bank_code: null,
    cnaps_code: null,
    cnaps_name: null,
  });
});

test("removes the old bank's name when a merchant changes the number of the company account", () => {
  const bank = { corporate_settlement_bank_name: '山城银行', corporate_settlement_bank_code: '03120000' };
  const record = { id: 1, settlement_method: 'corporate', bank_card: 'FTN8801260045', ...bank };
  const { write, result } = open(merchantFormOf(record), (form) => useMerchantAccount(form, 'corporate'));
  write('FTN8801260046');
  expect(merchant.buildApplicationBody(result.current.values, FACTS)).toMatchObject({
    bank_card: 'FTN8801260046',
    corporate_settlement_bank_name: null,
    corporate_settlement_bank_code: null,
  });
});

test("removes the old bank's name when an agent changes the number of their bank card", () => {
  const record = { status: 'rejected', bank_account: '6228480012345676021', bank_name: '山城银行', ...BRANCH };
  const { write, result } = open(agent.formFromRecord(record), useAgentAccount);
  write('6228 4800 1234 5676 022');
  const sent = agent.buildApplicationBody(result.current.values, REGION);
  expect(sent).toMatchObject({
    bank_account: '6228480012345676022',
    bank_name: '',
    cnaps_code: null,
    cnaps_name: null,
  });
});
