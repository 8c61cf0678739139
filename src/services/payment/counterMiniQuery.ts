import { formatTwoDecimals } from '../formats/money';
import type { MiniProgramQuery } from './payMiniProgram';

export interface WechatPaymentQuery {
  /** The token in the shop's payment code, unchanged. */
  share: string;
  /** The amount exactly as the user typed it. */
  amountStr: string;
  /** "aggregate": WeChat pays everything. "combined": coupons pay a part. */
  payMode: 'aggregate' | 'combined';
  couponAmount: number;
  channelAmount: number;
}

/** Returns the parameters that WeChat's mini-program needs to take a payment at a shop. */
export const buildAppWechatPayMiniQuery = (payment: WechatPaymentQuery): MiniProgramQuery =>
  new Map<string, string | number>([
    ['share', payment.share],
    ['amount', payment.amountStr],
    ['return_to_app', 1],
    ['from_app', 1],
    ['pay_mode', payment.payMode],
    ['coupon_amount', formatTwoDecimals(payment.couponAmount)],
    ['channel_amount', formatTwoDecimals(payment.channelAmount)],
  ]);
