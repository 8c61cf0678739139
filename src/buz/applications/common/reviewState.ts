import type { KeptApplication } from '../../../api/account/corporateTransfer';
import { readText } from '../../../api/core/fields';

const STATES = {
  pending: { label: '待审核', tone: 'warning', icon: 'past' },
  approved: { label: '已通过', tone: 'success', icon: 'check' },
  rejected: { label: '已拒绝', tone: 'danger', icon: 'xguanbi' },
} as const;

/** How an application stands, in words and colour. */
export const reviewStateOf = (status: unknown) => STATES[status as keyof typeof STATES] ?? STATES.rejected;

type Refusal = Partial<Record<'rejectReason' | 'reject_reason' | 'reason', string | null>>;

/** Why it was refused, by whichever name that comes. */
export const refusalOf = ({ rejectReason, reject_reason, reason }: Refusal): string =>
  readText(rejectReason) || readText(reject_reason) || readText(reason);

/** The platform's own number, or one made of the application's id. */
export const applicationNumberOf = (
  { id, applicationNumber, application_number }: KeptApplication,
  letters: string,
): string => readText(applicationNumber) || readText(application_number) || letters + readText(id).padStart(8, '0');
