import type { PromoterCenterData } from '../../api/account/talent';
import { readFlag, readText, type Numeric } from '../../api/core/fields';

export interface PromoterCenter {
  inviteCode: string;
  /** Whether the user has passed the exam and signed the contract. */
  certified: boolean;
  totalEarnings: Numeric;
  monthEarnings: Numeric;
  yesterdayEarnings: Numeric;
  referredUserCount: Numeric;
  referredMerchantCount: Numeric;
  examPassed: boolean;
}

/** Reads the server's data about a 达人 (a user who recommends shops). The server leaves out numbers that are still 0. */
export const parsePromoterCenter = (data: PromoterCenterData): PromoterCenter => ({
  inviteCode: readText(data.inviteCode),
  certified: data.promoterType === 'certified',
  totalEarnings: data.totalEarnings ?? 0,
  monthEarnings: data.monthEarnings ?? 0,
  yesterdayEarnings: data.yesterdayEarnings ?? 0,
  referredUserCount: data.referredUserCount ?? 0,
  referredMerchantCount: data.referredMerchantCount ?? 0,
  examPassed: readFlag(data.examPassed),
});
