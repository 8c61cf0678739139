import { useEffect, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useAuth } from '../../../services/session/AuthContext';
import { formatCardNumber, groupCardDigits, removeSpaces } from '../../../services/wallet/cardNumbers';

/** A bank account in a form. Bank and branch belong to the card number: if the number changes, they are removed. */
export interface BankAccount {
  /** With a space after every four digits. */
  cardNumber: string;
  /** The bank without its branch. The code is empty if the user has typed the name. */
  bankName: string;
  bankCode: string;
  /** Code (联行号) and name of the branch. */
  cnapsCode: string;
  cnapsName: string;
}

const NO_BRANCH = { cnapsCode: '', cnapsName: '' };
const NO_BANK = { bankName: '', bankCode: '', ...NO_BRANCH };
export const EMPTY_BANK_ACCOUNT: BankAccount = { cardNumber: '', ...NO_BANK };

interface Options {
  /**
   * Keeps a bank that was chosen before the user typed the number. Company accounts need this, because their numbers
   * don't tell the bank.
   */
  keepsBank?: boolean;
  /** Numbers of company accounts may contain letters and dashes, and are longer than card numbers. */
  isCompanyAccount?: boolean;
}

const MIN_LOOKUP_DIGITS = 6;
const MAX_CARD_DIGITS = 19;
/** The bank is looked up after this pause, since users type a card number without stopping. */
const TYPING_PAUSE_MS = 500;

/**
 * Returns the card number in a pasted text, which may also contain a phone number. If two numbers could be the right
 * one, returns all digits, so that the user notices.
 */
function extractCardNumber(text: string): string {
  const normalized = formatCardNumber(text);
  // A short text contains only one number, even if there are spaces or letters in it.
  if (removeSpaces(normalized).length <= MAX_CARD_DIGITS) return normalized;
  // An ID card's number can be as long as a card number. So prefer the number after a label such as 卡号 (card number).
  const labelled = /(?:[卡账帐]号|银行卡)[:\s]*(\d[\d -]{15,})/.exec(text)?.[1];
  const runs = (labelled ?? text).match(/\d(?:[ -]?\d)*/g) ?? [];
  const [number, another] = runs.map(formatCardNumber).filter((each) => /^\d{16,19}$/.test(removeSpaces(each)));
  return number && !another ? number : normalized;
}

/**
 * Excludes numbers after other labels, such as 税号 (tax number). Below a heading like 账号信息 (account information), such a
 * number may come before the account number.
 */
const NOT_AFTER_OTHER_LABEL = '(?<!(?:税\\s*号|识别号|信用代码|行\\s*号|联系方式|(?:电话|手机)(?:号码?)?)[:\\s()]*)';

const findLabelledNumber = (text: string, condition = '') =>
  new RegExp(
    `(?:[账帐]\\s*(?:户\\s*)?号\\W*|(?:[账帐]\\s*户|卡\\s*号)[:\\s]*)${condition}([\\da-z][\\da-z \\t-]{7,})`,
    'i',
  ).exec(text)?.[1];

/**
 * Returns the account number in a pasted text, which often also contains the branch code, the tax number or a phone
 * number.
 */
function extractCompanyNumber(text: string): string {
  // If the first search finds nothing, the label may be "账号和行号：" (account number and branch code). Then the account
  // number comes first.
  const number = findLabelledNumber(text, NOT_AFTER_OTHER_LABEL) ?? findLabelledNumber(text) ?? text;
  return groupCardDigits(number.replace(/[^\da-z-]/gi, ''));
}

/** Returns whether the user has only added something to the end of the number. */
const continuesNumber = (former: string, number: string) => removeSpaces(number).startsWith(removeSpaces(former));

/**
 * Manages the bank account in a form, for `CardNumberField`, `BankField` and `BankBranchFields`. The user types or
 * chooses the bank, or the app finds it by the card number. A late response is ignored if the user has changed the
 * number, or typed or chosen a bank, in the meantime.
 *
 * If the form can switch to another account, give the form a `key`, so that this hook starts again.
 */
export function useBankAccountFields(
  account: BankAccount,
  change: (changes: Partial<BankAccount>) => void,
  { keepsBank = false, isCompanyAccount = false }: Options = {},
) {
  /**
   * Returns the digits by which the bank is looked up, or an empty text if there are too few. Ignores digits after the
   * longest possible card number, because they are typing errors.
   */
  const getLookupDigits = (number: string) => {
    const digits = number.replace(/\D/g, '').slice(0, isCompanyAccount ? undefined : MAX_CARD_DIGITS);
    return digits.length >= MIN_LOOKUP_DIGITS ? digits : '';
  };
  /**
   * `count` changes with each lookup, so that the same number is looked up again if the user deletes and retypes it.
   */
  const [lookup, setLookup] = useState({ count: 0, digits: '' });
  const startLookup = (number = '') =>
    setLookup(({ count }) => ({ count: count + 1, digits: getLookupDigits(number) }));
  /** Whether the user has chosen the bank before typing the number. The bank then stays while they type. */
  const [isBankChosenFirst, setBankChosenFirst] = useState(false);

  const latestAccount = useRef(account);
  useEffect(() => {
    latestAccount.current = account;
  }, [account]);

  const { isLoggedIn } = useAuth();
  /**
   * A restored form may contain a number without a bank, because the form was closed before the bank was found. Look up
   * the bank now.
   */
  const isNeverLookedUp = lookup.count === 0 && account.bankName === '';
  const currentLookup = isNeverLookedUp ? { count: 0, digits: getLookupDigits(account.cardNumber) } : lookup;

  const { data: recognized, isLoading } = useLatestResult(
    // The server only looks up a bank for a signed-in user. After signing in again, the lookup starts by itself.
    isLoggedIn && currentLookup.digits ? currentLookup : undefined,
    async ({ digits }, isCurrent) => {
      const { success, data } = await apiService.getBankCardBin(digits);
      const bankName = success ? readText(data?.bankName) : '';
      if (!isCurrent() || !bankName) return undefined;
      setBankChosenFirst(false);
      // The user may be typing the branch by hand. Remove it only if it belongs to another bank.
      const isOtherBank = !['', bankName].includes(latestAccount.current.bankName.trim());
      change({ bankName, bankCode: readText(data?.bankCode), ...(isOtherBank && NO_BRANCH) });
      return { digits, bankName };
    },
    { delayMs: TYPING_PAUSE_MS },
  );

  return {
    account,
    isCompanyAccount,
    isLookingUpBank: currentLookup.digits !== '' && isLoading,
    /** Whether the app has found this bank by the current card number. */
    isBankRecognized:
      recognized?.bankName === account.bankName && recognized.digits === getLookupDigits(account.cardNumber),
    setCardNumber: (text: string) => {
      const plain = text.normalize('NFKC');
      const cardNumber = isCompanyAccount ? extractCompanyNumber(plain) : extractCardNumber(plain);
      // If the number is still the same, the user has only typed a space.
      if (cardNumber === account.cardNumber) return;
      const digits = getLookupDigits(cardNumber);
      if (!isCompanyAccount && digits && digits === getLookupDigits(account.cardNumber)) return change({ cardNumber });
      const isStillChosenFirst = isBankChosenFirst && continuesNumber(account.cardNumber, cardNumber);
      setBankChosenFirst(isStillChosenFirst);
      startLookup(cardNumber);
      const keepsChosenBank = isStillChosenFirst && (keepsBank || !digits);
      change({ cardNumber, ...(keepsChosenBank ? NO_BRANCH : NO_BANK) });
    },
    /** Removes the bank and looks it up again, for example because the account now belongs to somebody else. */
    lookUpBankAgain: () => {
      startLookup(account.cardNumber);
      change(NO_BANK);
    },
    /** Call this when the user has typed or chosen a bank. A typed bank has no code. */
    setBank: (bankName: string, bankCode = '') => {
      setBankChosenFirst(account.cardNumber === '');
      startLookup();
      change({ ...NO_BANK, bankName, bankCode });
    },
    /** Replaces the whole account, for example by a saved card. */
    setAccount: (chosen: Partial<BankAccount>) => {
      setBankChosenFirst(false);
      startLookup();
      change({ ...EMPTY_BANK_ACCOUNT, ...chosen });
    },
    setBranch: (branch: Pick<BankAccount, 'cnapsCode' | 'cnapsName'>) => change(branch),
  };
}

export type BankAccountState = ReturnType<typeof useBankAccountFields>;
