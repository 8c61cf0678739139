import type { RealnameAuthStatus } from '../../src/api/account/realName';

/** Who a person is by their identity card, and whether the platform believes it. */
export interface RealName {
  status: 'success' | 'pending' | 'failed';
  realName: string;
  idCard: string;
  authTime?: string;
  rejectReason?: string;
}

export const asOwnerSees = ({ status, realName, idCard, authTime, rejectReason }: RealName): RealnameAuthStatus => ({
  status,
  realName,
  idCardMasked: idCard.replace(/^(.{4}).*(.{4})$/, '$1**********$2'),
  authTime,
  rejectReason,
});
