import { twoDecimals } from '../formats/money';
import type { MiniProgramQuery } from './payMiniProgram';

export interface WechatShare {
  /** The token of the merchant's collection code, as it came. */
  share: string;
  /** As it stands in the amount field. */
  amountStr: string;
  /** "aggregate" when WeChat pays everything, "combined" when coupons pay a part. */
  payMode: 'aggregate' | 'combined';
  couponAmount: number;
  channelAmount: number;
}

/** What the mini-program's page needs to know to take a counter payment. */
export const buildAppWechatPayMiniQuery = (payment: WechatShare): MiniProgramQuery =>
  new Map<string, string | number>([
    ['share', payment.share],
    ['amount', payment.amountStr],
    ['return_to_app', 1],
    ['from_app', 1],
    ['pay_mode', payment.payMode],
    ['coupon_amount', twoDecimals(payment.couponAmount)],
    ['channel_amount', twoDecimals(payment.channelAmount)],
  ]);
