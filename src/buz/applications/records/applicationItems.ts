import type { AgentApplicationRow } from '../../../api/account/agentApplication';
import type { MerchantApplicationRow } from '../../../api/account/merchantApplication';
import { readText } from '../../../api/core/fields';
import { parseDateValue } from '../common/moments';
import { refusalOf } from '../common/reviewState';

export type Kind = 'merchant' | 'agent';

/** An application in the list, whichever kind it is. */
export interface ApplicationRecordItem {
  id: string;
  applicationNumber: string;
  type: Kind;
  /** The platform's "pending" is under review here; nothing waits to be sent. */
  status: string;
  applyDate: unknown;
  reviewDate?: unknown;
  reason: string;
  shopName: string;
  recommenderDisplay?: string;
}

const shared = (row: MerchantApplicationRow | AgentApplicationRow) => ({
  id: readText(row.id),
  applicationNumber: readText(row.applicationNumber),
  status: row.status === 'pending' ? 'reviewing' : row.status,
  applyDate: row.applyDate,
  reviewDate: row.reviewDate,
  reason: refusalOf(row),
});

export const merchantItem = (row: MerchantApplicationRow): ApplicationRecordItem => ({
  ...shared(row),
  type: 'merchant',
  shopName: readText(row.shopName),
  recommenderDisplay: readText(row.recommenderNickname) || (row.recommenderUuid ? '已关联' : NOBODY),
});

export const NOBODY = '未填写';

export const agentItem = (row: AgentApplicationRow): ApplicationRecordItem => ({
  ...shared(row),
  type: 'agent',
  shopName: readText(row.name) && `申请人：${readText(row.name)}`,
});

/** The newest first; those without a readable time come last. */
export const byApplyDate = (items: ApplicationRecordItem[]): ApplicationRecordItem[] => {
  const time = ({ applyDate }: ApplicationRecordItem) => parseDateValue(applyDate)?.getTime() ?? 0;
  return items.toSorted((one, other) => time(other) - time(one));
};
