import type { RealnameAuthStatus } from '../../src/api/account/realName';

/** Who a person is by their identity card, and whether the platform believes it. */
export interface RealName {
  status: 'success' | 'pending' | 'failed';
  realName: string;
  idCard: string;
  authTime?: string;
  rejectReason?: string;
}

export const asOwnerSees = (realName?: RealName): RealnameAuthStatus =>
  realName
    ? {
        status: realName.status,
        realName: realName.realName,
        idCardMasked: realName.idCard.replace(/^(.{4}).*(.{4})$/, '$1**********$2'),
        authTime: realName.authTime,
        rejectReason: realName.rejectReason,
      }
    : { status: 'none' };
