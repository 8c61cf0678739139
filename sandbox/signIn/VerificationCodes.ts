import { randomInt } from 'node:crypto';

import type { SmsCodeType } from '../../src/api/account/signIn';
import type { LocalServer } from '../core/LocalServer';

/**
 * What a verification code is for. The app requests the codes of a `SmsCodeType` from one common endpoint, and each
 * other code from an endpoint of its own.
 */
type Purpose =
  | SmsCodeType
  | 'deactivate'
  | 'offline_pay'
  | 'bind_email'
  | 'change_email_verify_old'
  | 'referrer_rebind'
  | 'promoter_apply'
  | 'settlement_card'
  | 'merchant_apply'
  | 'agent_apply';

const PURPOSE_NAMES: Record<Purpose, string> = {
  login: '登录',
  bind_phone: '绑定手机号',
  reset_password: '找回密码',
  unlink_social: '解绑账号',
  deactivate: '注销账户',
  offline_pay: '付款',
  bind_email: '绑定邮箱',
  change_email_verify_old: '验证原邮箱',
  referrer_rebind: '换绑推荐人',
  promoter_apply: '申请达人',
  settlement_card: '变更结算卡',
  merchant_apply: '商家入驻',
  agent_apply: '代理商入驻',
};

/** Codes sent by SMS or e-mail. A code is valid for one receiver and one purpose, until it is used or replaced. */
export class VerificationCodes {
  private readonly codes = new Map<string, string>();

  constructor(private readonly server: LocalServer) {}

  send(receiver: string, type: Purpose): void {
    const code = String(randomInt(100_000, 1_000_000));
    this.codes.set(receiver + type, code);
    this.server.printMessage(
      `${receiver.includes('@') ? '邮件' : '短信'} ${receiver}（${PURPOSE_NAMES[type]}）：验证码 ${code}`,
    );
  }

  /**
   * Returns the last code that was sent to this phone number or e-mail address, or undefined if there is none or it was
   * used.
   */
  getLastCode = (phone: string, type: Purpose) => this.codes.get(phone + type);

  isValid = (phone: string, type: Purpose, code: string) => Boolean(code) && this.getLastCode(phone, type) === code;

  /** Returns whether the code is valid. A valid code can't be used again. */
  consumeIfValid(phone: string, type: Purpose, code: string): boolean {
    const matches = this.isValid(phone, type, code);
    if (matches) this.codes.delete(phone + type);
    return matches;
  }
}
