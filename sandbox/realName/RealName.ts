import type { RealnameAuthStatus } from '../../src/api/account/realName';

/** The name and number on a user's identity card, and whether they are verified. */
export interface RealName {
  status: 'success' | 'pending' | 'failed';
  realName: string;
  idCard: string;
  authTime?: string;
  rejectReason?: string;
}

export const toAuthStatus = ({ status, realName, idCard, authTime, rejectReason }: RealName): RealnameAuthStatus => ({
  status,
  realName,
  idCardMasked: idCard.replace(/^(.{4}).*(.{4})$/, '$1**********$2'),
  authTime,
  rejectReason,
});
