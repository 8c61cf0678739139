import { randomInt } from 'node:crypto';

import type { SmsCodeType } from '../../src/api/account/signIn';
import type { Platform } from '../core/Platform';

/** The last ones are only sent by operations of their own. */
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

const NAMES: Record<Purpose, string> = {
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

/** The codes that people hold, by SMS or e-mail. Each is good for where it went and its purpose, until it is used or replaced. */
export class SmsCodes {
  private readonly codes = new Map<string, string>();

  constructor(private readonly platform: Platform) {}

  send(phone: string, type: Purpose): void {
    const code = String(randomInt(100_000, 1_000_000));
    this.codes.set(phone + type, code);
    this.platform.tell(`${phone.includes('@') ? '邮件' : '短信'} ${phone}（${NAMES[type]}）：验证码 ${code}`);
  }

  /** What stands in the last message to this number. */
  read = (phone: string, type: Purpose) => this.codes.get(phone + type);

  fits = (phone: string, type: Purpose, code: string) => Boolean(code) && this.read(phone, type) === code;

  /** Like `fits`, and the code is spent. */
  use(phone: string, type: Purpose, code: string): boolean {
    const fits = this.fits(phone, type, code);
    if (fits) this.codes.delete(phone + type);
    return fits;
  }
}
