import type { StoredApplication } from '../../../api/account/corporateTransfer';
import { readText } from '../../../api/core/fields';

const REVIEW_STATUSES = {
  pending: { label: '待审核', tone: 'warning', icon: 'past' },
  approved: { label: '已通过', tone: 'success', icon: 'check' },
  rejected: { label: '已拒绝', tone: 'danger', icon: 'xguanbi' },
} as const;

/** Returns the label, colour and icon for the status of an application. An unknown status is shown as rejected. */
export const getReviewStatusDisplay = (status: unknown) =>
  REVIEW_STATUSES[status as keyof typeof REVIEW_STATUSES] ?? REVIEW_STATUSES.rejected;

type RejectReasons = Partial<Record<'rejectReason' | 'reject_reason' | 'reason', string | null>>;

/** Returns why the application was rejected. The server uses several names for this field. */
export const getRejectReason = ({ rejectReason, reject_reason, reason }: RejectReasons): string =>
  readText(rejectReason) || readText(reject_reason) || readText(reason);

/** Returns the application's number, or builds one from its id if the server sends none. */
export const getApplicationNumber = (
  { id, applicationNumber, application_number }: StoredApplication,
  numberPrefix: string,
): string =>
  readText(applicationNumber) || readText(application_number) || numberPrefix + readText(id).padStart(8, '0');
