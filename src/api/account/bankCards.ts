import type { ApiResult, Rows } from '../core/ApiResult';
import { trimmed, type Flag, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface BankCard {
  id: Id;
  bankName: string;
  /** The last four digits. */
  cardNumber?: string;
  /** The whole number, where the platform tells it. */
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
  /** Only the clearing code of a branch, never a bank code. */
  cnaps_code?: string;
  cnaps_name?: string;
}

/** The bank that issued a card; null when the number is too short to tell. */
export type CardIssuer = { bankName?: string; bankCode?: string } | null;

/** A bank as the payment provider names it. */
export interface LianlianBank {
  bank_name: string;
  bank_code: string;
}

/** A branch of a bank with its clearing code. */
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

/** Fewer digits don't tell the bank. */
const ISSUER_DIGITS = 6;

const withoutBlanks = (value: string) => trimmed(value).replace(/\s/g, '');

export const bankCardsApi = (request: Request) => ({
  getBankCardList: () => request<Rows<BankCard>>('/user/bankcard/list', { method: 'GET', defaultData: { list: [] } }),

  addBankCard: (card: BankCardDraft) => request<BankCard>('/user/bankcard/add', { method: 'POST', data: card }),

  deleteBankCard: (id: Id) => request(`/user/bankcard/${pathSegment(id)}`, { method: 'DELETE' }),

  setDefaultBankCard: (id: Id) => request(`/user/bankcard/${pathSegment(id)}/default`, { method: 'PUT' }),

  bankcardOcr: (picture: object) => request('/user/bankcard/ocr', { method: 'POST', data: picture }),

  getBankCardBin: async (cardNumber: string): Promise<ApiResult<CardIssuer>> => {
    const cardNo = withoutBlanks(cardNumber);
    return cardNo.length < ISSUER_DIGITS
      ? { success: true, message: 'ok', data: null }
      : request<CardIssuer>('/user/bankcard/bin', { method: 'GET', params: { cardNo } });
  },

  /** Whether name, ID number and card belong together. */
  verifyBankCard3Elements: ({ realName, idCard, bankcard }: { realName: string; idCard: string; bankcard: string }) =>
    request('/user/bankcard/verify-3-elements', {
      method: 'POST',
      data: { realName: trimmed(realName), idCard: trimmed(idCard), bankcard: withoutBlanks(bankcard) },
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
