/*
 * Turns merchant and agent application rows into one item shape and sorts them by date. Both
 * converters start from `getSharedFields` and add what differs. `applyDate` stays as the row has
 * it until `sortNewestFirst` parses it.
 */
import type { AgentApplicationRow } from '../../../api/account/agentApplication';
import type { MerchantApplicationRow } from '../../../api/account/merchantApplication';
import { readText } from '../../../api/core/fields';
import { parseDateValue } from '../common/dateValues';
import { getRejectReason } from '../common/reviewStatus';

export type Kind = 'merchant' | 'agent';

export interface ApplicationRecordItem {
  id: string;
  applicationNumber: string;
  type: Kind;
  /**
   * "reviewing", "approved" or "rejected". The server's "pending" becomes "reviewing", because "pending" means 待提交 (not
   * submitted yet) in this list.
   */
  status: string;
  applyDate: unknown;
  reviewDate?: unknown;
  reason: string;
  shopName: string;
  recommenderDisplay?: string;
}

const getSharedFields = (row: MerchantApplicationRow | AgentApplicationRow) => ({
  id: readText(row.id),
  applicationNumber: readText(row.applicationNumber),
  status: row.status === 'pending' ? 'reviewing' : row.status,
  applyDate: row.applyDate,
  reviewDate: row.reviewDate,
  reason: getRejectReason(row),
});

/**
 * A recommender without a nickname but with a UUID becomes "已关联"; with neither, the text is
 * `NO_RECOMMENDER`.
 */
export const toMerchantItem = (row: MerchantApplicationRow): ApplicationRecordItem => ({
  ...getSharedFields(row),
  type: 'merchant',
  shopName: readText(row.shopName),
  recommenderDisplay: readText(row.recommenderNickname) || (row.recommenderUuid ? '已关联' : NO_RECOMMENDER),
});

/**
 * This can stand below `toMerchantItem`, which reads it only when called, after the module has
 * loaded.
 */
export const NO_RECOMMENDER = '未填写';

/**
 * Without a name, `shopName` stays empty instead of showing the bare prefix.
 */
export const toAgentItem = (row: AgentApplicationRow): ApplicationRecordItem => ({
  ...getSharedFields(row),
  type: 'agent',
  shopName: readText(row.name) && `申请人：${readText(row.name)}`,
});

/** Returns the newest applications first, and those without a valid date last. */
export const sortNewestFirst = (items: ApplicationRecordItem[]): ApplicationRecordItem[] => {
  // A date that can't be parsed counts as 0, the start of 1970, and so sorts after all later
  // dates.
  const time = ({ applyDate }: ApplicationRecordItem) => parseDateValue(applyDate)?.getTime() ?? 0;
  return items.toSorted((one, other) => time(other) - time(one));
};
