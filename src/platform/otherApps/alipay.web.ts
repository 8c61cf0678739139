import { openAppStandIn } from './appStandIn.web';

export const mightHaveAlipay = async () => true;

/** Opens a web page that imitates Alipay. As on phones, this doesn't wait for the payment. */
export async function openAlipay(link: string): Promise<void> {
  void openAppStandIn('支付宝', '/alipay/pay', { link });
}
