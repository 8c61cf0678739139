import type { PromoterCenterData } from '../../api/account/talent';
import { readFlag, readText, type Numeric } from '../../api/core/fields';

export interface PromoterCenter {
  inviteCode: string;
  /** Has passed the exam and signed. */
  certified: boolean;
  totalEarnings: Numeric;
  monthEarnings: Numeric;
  yesterdayEarnings: Numeric;
  referredUserCount: Numeric;
  referredMerchantCount: Numeric;
  examPassed: boolean;
}

/** What the platform tells a talent of themselves. What it leaves out of an answer has not happened yet. */
export const readPromoterCenter = (data: PromoterCenterData): PromoterCenter => ({
  inviteCode: readText(data.inviteCode),
  certified: data.promoterType === 'certified',
  totalEarnings: data.totalEarnings ?? 0,
  monthEarnings: data.monthEarnings ?? 0,
  yesterdayEarnings: data.yesterdayEarnings ?? 0,
  referredUserCount: data.referredUserCount ?? 0,
  referredMerchantCount: data.referredMerchantCount ?? 0,
  examPassed: readFlag(data.examPassed),
});
