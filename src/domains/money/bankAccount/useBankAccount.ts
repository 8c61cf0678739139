import { useEffect, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useAuth } from '../../../services/session/AuthContext';
import { formatCardNumber, inFours, withoutBlanks } from '../../../services/wallet/cardNumbers';

/**
 * Where money goes, as a form holds it. A bank stands for one number, whoever has told it: what changes the number takes
 * the bank away, with its code and its branch.
 */
export interface BankAccount {
  /** In groups of four. */
  cardNumber: string;
  /** The head office, and its code where it is known. */
  bankName: string;
  bankCode: string;
  /** The branch: its clearing code and its name. */
  cnapsCode: string;
  cnapsName: string;
}

const NO_BRANCH = { cnapsCode: '', cnapsName: '' };
const NO_BANK = { bankName: '', bankCode: '', ...NO_BRANCH };
export const NO_ACCOUNT: BankAccount = { cardNumber: '', ...NO_BANK };

interface Options {
  /** A bank that is chosen before its number stays while that is typed: those of companies name none. */
  keepsBank?: boolean;
  /** Its number may have letters and dashes, and is longer than that of a card. */
  ofCompany?: boolean;
}

const FEWEST_DIGITS = 6;
const MOST_DIGITS = 19;
/** After the last digit; people type a number in one go. */
const PAUSE_MS = 500;

/** What is pasted may hold a phone number, too. Where two could be that of the card, all stays for people to see. */
function cardNumberIn(text: string): string {
  const all = formatCardNumber(text);
  // A blank or a letter that slips into a number doesn't end it.
  if (withoutBlanks(all).length <= MOST_DIGITS) return all;
  // An ID card's number, which people send along, is as long.
  const named = /(?:[卡账帐]号|银行卡)[:\s]*(\d[\d -]{15,})/.exec(text)?.[1];
  const runs = (named ?? text).match(/\d(?:[ -]?\d)*/g) ?? [];
  const [number, another] = runs.map(formatCardNumber).filter((each) => /^\d{16,19}$/.test(withoutBlanks(each)));
  return number && !another ? number : all;
}

/** Below a heading such as 账号信息, other numbers may come first. */
const NO_OTHER = '(?<!(?:税\\s*号|识别号|信用代码|行\\s*号|联系方式|(?:电话|手机)(?:号码?)?)[:\\s()]*)';

const namedAccount = (text: string, condition = '') =>
  new RegExp(
    `(?:[账帐]\\s*(?:户\\s*)?号\\W*|(?:[账帐]\\s*户|卡\\s*号)[:\\s]*)${condition}([\\da-z][\\da-z \\t-]{7,})`,
    'i',
  ).exec(text)?.[1];

/** People copy it with its words, and often with the branch's number, the company's tax number or a phone beside it. */
function companyNumberIn(text: string): string {
  // Behind "账号和行号：", the account comes first.
  const number = namedAccount(text, NO_OTHER) ?? namedAccount(text) ?? text;
  return inFours(number.replace(/[^\da-z-]/gi, ''));
}

/** The same number with something behind it. */
const isTypedOn = (former: string, number: string) => withoutBlanks(number).startsWith(withoutBlanks(former));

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
  /** Nothing while there are too few to tell a bank. A digit too many makes no other card of it. */
  const digitsToAsk = (number: string) => {
    const digits = number.replace(/\D/g, '').slice(0, ofCompany ? undefined : MOST_DIGITS);
    return digits.length >= FEWEST_DIGITS ? digits : '';
  };
  /** The same number, typed again, has lost its bank and is another look-up. */
  const [lookUp, setLookUp] = useState({ count: 0, digits: '' });
  const begin = (number = '') => setLookUp(({ count }) => ({ count: count + 1, digits: digitsToAsk(number) }));
  /** The bank was chosen first, and stands for the number that is being typed. */
  const [isBankFirst, setBankFirst] = useState(false);

  const present = useRef(account);
  useEffect(() => {
    present.current = account;
  }, [account]);

  const { isLoggedIn } = useAuth();
  /** A number that came back with its form, or with a draft, may have gone before its bank was known. */
  const isUnasked = lookUp.count === 0 && account.bankName === '';
  const asked = isUnasked ? { count: 0, digits: digitsToAsk(account.cardNumber) } : lookUp;

  const { latest: told, loading } = useLatestResult(
    // Nobody is told without a session: whoever signs in again has it looked up then.
    isLoggedIn && asked.digits ? asked : undefined,
    async ({ digits }, isCurrent) => {
      const { success, data } = await apiService.getBankCardBin(digits);
      const bankName = success ? readText(data?.bankName) : '';
      if (!isCurrent() || !bankName) return undefined;
      setBankFirst(false);
      // Whoever is writing the branch of this number by hand goes on; only one of another bank goes with it.
      const isOfAnother = !['', bankName].includes(present.current.bankName.trim());
      change({ bankName, bankCode: readText(data?.bankCode), ...(isOfAnother && NO_BRANCH) });
      return { digits, bankName };
    },
    { delayMs: PAUSE_MS },
  );

  return {
    account,
    ofCompany,
    /** The bank is being looked up. */
    running: asked.digits !== '' && loading,
    /** The number has told the bank just now. */
    isBankRead: told?.bankName === account.bankName && told.digits === digitsToAsk(account.cardNumber),
    writeNumber: (text: string) => {
      const plain = text.normalize('NFKC');
      const cardNumber = ofCompany ? companyNumberIn(plain) : cardNumberIn(plain);
      // Another blank makes no other number of it.
      if (cardNumber === account.cardNumber) return;
      const digits = digitsToAsk(cardNumber);
      if (!ofCompany && digits && digits === digitsToAsk(account.cardNumber)) return change({ cardNumber });
      const isFirst = isBankFirst && isTypedOn(account.cardNumber, cardNumber);
      setBankFirst(isFirst);
      begin(cardNumber);
      const staysBank = isFirst && (keepsBank || !digits);
      change({ cardNumber, ...(staysBank ? NO_BRANCH : NO_BANK) });
    },
    /** For the same number in other hands. */
    readBankAgain: () => {
      begin(account.cardNumber);
      change(NO_BANK);
    },
    /** For a bank that was typed, whose code nobody knows, or picked. */
    chooseBank: (bankName: string, bankCode = '') => {
      setBankFirst(account.cardNumber === '');
      begin();
      change({ ...NO_BANK, bankName, bankCode });
    },
    /** For an account that is known as a whole, such as a saved card. */
    chooseAccount: (chosen: Partial<BankAccount>) => {
      setBankFirst(false);
      begin();
      change({ ...NO_ACCOUNT, ...chosen });
    },
    chooseBranch: (branch: Pick<BankAccount, 'cnapsCode' | 'cnapsName'>) => change(branch),
  };
}

export type BankAccountState = ReturnType<typeof useBankAccount>;
