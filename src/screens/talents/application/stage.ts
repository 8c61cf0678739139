import type { PromoterApplyInfo } from '../../../api/account/talent';
import { readFlag } from '../../../api/core/fields';

/** How far somebody's application is. A status that the app doesn't know is still being worked on. */
export type Stage = 'none' | 'pending' | 'approved' | 'rejected';

export function stageOf(info?: PromoterApplyInfo): Stage {
  if (!info || !readFlag(info.hasApplication)) return 'none';
  const { applicationStatus: status } = info;
  return status === 'approved' || status === 'rejected' ? status : 'pending';
}

export const PENDING_NOTE = '您的达人申请已提交，我们将在 1–3 个工作日内完成审核，请耐心等待。';
