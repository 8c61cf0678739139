import { useEffect, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { useLatest } from '../../../hooks/useLatest';
import { useAuth } from '../../../services/session/AuthContext';
import { formatCardNumber, inFours } from '../../../services/wallet/cardNumbers';

/** Where money goes, as a form holds it. Bank, code and branch always belong together. */
export interface BankAccount {
  /** In groups of four. */
  cardNumber: string;
  /** The head office, and its code where it is known. */
  bankName: string;
  bankCode: string;
  /** The number has told the bank, which goes when the number does. */
  isBankRead: boolean;
  /** The branch: its clearing code and its name. */
  cnapsCode: string;
  cnapsName: string;
}

const NO_BRANCH = { cnapsCode: '', cnapsName: '' };
const NO_BANK = { bankName: '', bankCode: '', isBankRead: false, ...NO_BRANCH };
export const NO_ACCOUNT: BankAccount = { cardNumber: '', ...NO_BANK };

interface Options {
  /** A bank that was typed or picked stays until a number names another: those of companies name none. */
  keepsBank?: boolean;
  /** Its number may have letters and dashes, and is longer than that of a card. */
  ofCompany?: boolean;
}

const FEWEST_DIGITS = 6;
/** After the last digit; people type a number in one go. */
const PAUSE_MS = 500;

/**
 * The account in a form, for `CardNumberField`, `BankField` and `BranchField`. Its bank is typed, picked, or told by the
 * number: the last of these counts, however late an answer comes. Give the form a `key` where another account can take
 * this one's place.
 */
export function useBankAccount(
  account: BankAccount,
  change: (changes: Partial<BankAccount>) => void,
  { keepsBank = false, ofCompany = false }: Options = {},
) {
  /** The same number, typed again, has lost its bank and is another look-up. */
  const [lookUp, setLookUp] = useState({ count: 0, digits: '' });
  const begin = (digits: string) => setLookUp(({ count }) => ({ count: count + 1, digits }));

  const present = useRef(account);
  useEffect(() => {
    present.current = account;
  }, [account]);

  const { isLoggedIn } = useAuth();
  /** A number that came back with its form, or with a draft, may have gone before its bank was known. */
  const digits = account.cardNumber.replace(/\D/g, '');
  const isUnasked = lookUp.count === 0 && account.bankName === '' && digits.length >= FEWEST_DIGITS;
  const asked = isUnasked ? { count: 0, digits } : lookUp;

  const { loading } = useLatest(
    // Nobody is told without a session: whoever signs in again has it looked up then.
    isLoggedIn && asked.digits ? asked : undefined,
    async ({ digits }, isCurrent) => {
      const { success, data } = await apiService.getBankCardBin(digits);
      const bankName = success ? readText(data?.bankName) : '';
      if (!isCurrent() || !bankName) return;
      // Whoever is writing the branch of this number by hand goes on; only one of another bank goes with it.
      const isOfAnother = !['', bankName].includes(present.current.bankName.trim());
      change({
        bankName,
        bankCode: readText(data?.bankCode),
        isBankRead: true,
        ...(isOfAnother && NO_BRANCH),
      });
    },
    { delayMs: PAUSE_MS },
  );

  return {
    account,
    ofCompany,
    /** The bank is being looked up. */
    running: asked.digits !== '' && loading,
    writeNumber: (text: string) => {
      const typed = text.replace(/\D/g, '');
      const isLongEnough = typed.length >= FEWEST_DIGITS;
      const losesBank = account.isBankRead || (isLongEnough && !keepsBank);
      begin(isLongEnough ? typed : '');
      change({ cardNumber: ofCompany ? inFours(text) : formatCardNumber(text), ...(losesBank ? NO_BANK : NO_BRANCH) });
    },
    /** For a bank that was typed, whose code nobody knows, or picked. */
    chooseBank: (bankName: string, bankCode = '') => {
      begin('');
      change({ ...NO_BANK, bankName, bankCode });
    },
    /** For an account that is known as a whole, such as a saved card. */
    chooseAccount: (chosen: Partial<BankAccount>) => {
      begin('');
      change({ ...NO_ACCOUNT, ...chosen });
    },
    chooseBranch: (branch: Pick<BankAccount, 'cnapsCode' | 'cnapsName'>) => change(branch),
  };
}

export type BankAccountState = ReturnType<typeof useBankAccount>;
