import { timestamp } from '../core/fields';
import type { Request } from '../core/request';

interface EmailBinding {
  email: string;
  code: string;
  /** If the account already has an email address, either `oldEmailCode` or `phoneCode` is required. */
  oldEmailCode?: string;
  phoneCode?: string;
}

export const emailCodesApi = (request: Request) => ({
  sendEmailCode: (message: { email: string; type: 'bind_email' | 'change_email_verify_old' }) =>
    request('/frontend/account/security/send.email.code', { method: 'POST', data: { ...message, t: timestamp() } }),

  bindEmail: (binding: EmailBinding) =>
    request('/frontend/account/security/bind.email', { method: 'POST', data: { ...binding, t: timestamp() } }),

  sendMerchantApplyContactEmailCode: (email: string) =>
    request('/frontend/merchant/apply/send-contact-email-code', { method: 'POST', data: { email, t: timestamp() } }),

  verifyMerchantApplyContactEmailCode: (email: string, code: string) =>
    request('/frontend/merchant/apply/verify-contact-email-code', { method: 'POST', data: { email, code } }),

  sendAgentApplyContactEmailCode: (email: string) =>
    request('/frontend/agent/apply/send-contact-email-code', { method: 'POST', data: { email, t: timestamp() } }),

  verifyAgentApplyContactEmailCode: (email: string, code: string) =>
    request('/frontend/agent/apply/verify-contact-email-code', { method: 'POST', data: { email, code } }),
});
