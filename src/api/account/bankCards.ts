import type { ApiResult, Rows } from '../core/ApiResult';
import { trimmed, type Flag, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface BankCard {
  id: Id;
  bankName: string;
  /** The last four digits. */
  cardNumber?: string;
  /** The full number. The server doesn't send it for every card. */
  cardNo?: string;
  cardType?: string;
  isDefault: Flag;
}

export interface BankCardDraft {
  realName: string;
  idCard: string;
  bankcard: string;
  bankName?: string;
  cardType: string;
  /** The clearing code (联行号) of the branch. A general bank code isn't accepted. */
  cnaps_code?: string;
  cnaps_name?: string;
}

/** The bank that issued a card. Null if the number is too short to find the bank. */
export type CardIssuer = { bankName?: string; bankCode?: string } | null;

/** A bank with the name and code that the payment provider uses. */
export interface LianlianBank {
  bank_name: string;
  bank_code: string;
}

/** A bank branch and its clearing code (联行号). */
export interface CnapsBranch {
  cnaps_code: string;
  cnaps_name: string;
  addr?: string;
}

export interface BankCardRegionProvince {
  provinceId: Id;
  provinceName: string;
  cities?: { cityId: Id; cityName: string }[];
}

interface BranchQuery {
  province: string;
  city: string;
  cityCode?: string;
  cardNo?: string;
  bank?: string;
  keyword?: string;
  page?: number;
}

/** The first six digits of a card number identify the bank. */
const MIN_ISSUER_DIGITS = 6;

const removeSpaces = (value: string) => trimmed(value).replace(/\s/g, '');

export const bankCardsApi = (request: Request) => ({
  getBankCardList: () => request<Rows<BankCard>>('/user/bankcard/list', { method: 'GET', defaultData: { list: [] } }),

  addBankCard: (card: BankCardDraft) => request<BankCard>('/user/bankcard/add', { method: 'POST', data: card }),

  deleteBankCard: (id: Id) => request(`/user/bankcard/${pathSegment(id)}`, { method: 'DELETE' }),

  setDefaultBankCard: (id: Id) => request(`/user/bankcard/${pathSegment(id)}/default`, { method: 'PUT' }),

  bankcardOcr: (picture: object) => request('/user/bankcard/ocr', { method: 'POST', data: picture }),

  getBankCardBin: async (cardNumber: string): Promise<ApiResult<CardIssuer>> => {
    const cardNo = removeSpaces(cardNumber);
    return cardNo.length < MIN_ISSUER_DIGITS
      ? { success: true, message: 'ok', data: null }
      : request<CardIssuer>('/user/bankcard/bin', { method: 'GET', params: { cardNo } });
  },

  /** Checks whether the name, the ID number and the bank card belong to the same person. */
  verifyBankCard3Elements: ({ realName, idCard, bankcard }: { realName: string; idCard: string; bankcard: string }) =>
    request('/user/bankcard/verify-3-elements', {
      method: 'POST',
      data: { realName: trimmed(realName), idCard: trimmed(idCard), bankcard: removeSpaces(bankcard) },
    }),

  searchLianlianBanks: ({ keyword, page, pageSize }: { keyword?: string; page?: number; pageSize?: number } = {}) =>
    request<Rows<LianlianBank>>('/user/bankcard/lianlian-banks', {
      method: 'GET',
      defaultData: { list: [] },
      params: { keyword: keyword || undefined, page, pageSize },
    }),

  queryBankCardCnaps: ({ province, city, cityCode, cardNo, bank, keyword, page }: BranchQuery) =>
    request<Rows<CnapsBranch>>('/user/bankcard/cnaps', {
      method: 'GET',
      defaultData: { list: [] },
      params: {
        province,
        city,
        cityCode: /^\d{6}$/.test(cityCode ?? '') ? cityCode : undefined,
        cardNo: cardNo || undefined,
        bank: bank || undefined,
        keyword: keyword || undefined,
        page: page || undefined,
      },
    }),

  getBankCardRegionOptions: () =>
    request<{ provinces: BankCardRegionProvince[] }>('/user/bankcard/region-options', {
      method: 'GET',
      defaultData: { provinces: [] },
    }),
});
