import type { PromoterApplyInfo } from '../../../api/account/talent';
import { readFlag } from '../../../api/core/fields';

/** Status of the application to become a talent. Unknown statuses of the server count as "pending". */
export type ApplicationStatus = 'none' | 'pending' | 'approved' | 'rejected';

export function getApplicationStatus(info?: PromoterApplyInfo): ApplicationStatus {
  if (!info || !readFlag(info.hasApplication)) return 'none';
  const { applicationStatus: status } = info;
  return status === 'approved' || status === 'rejected' ? status : 'pending';
}

export const IN_REVIEW_TEXT = '您的达人申请已提交，我们将在 1–3 个工作日内完成审核，请耐心等待。';
