import { openOtherApp } from './otherApp.web';

export const canOpenAlipay = async () => true;

/** Alipay's stand-in is opened and, as on a phone, not waited for. */
export async function openAlipay(link: string): Promise<void> {
  void openOtherApp('支付宝', '/alipay/pay', { link });
}
