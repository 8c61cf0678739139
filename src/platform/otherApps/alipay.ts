import { Linking, Platform } from 'react-native';

/** Android answers only for apps that are named in the manifest; there, the opening itself tells. */
export const canOpenAlipay = async (link: string): Promise<boolean> =>
  Platform.OS !== 'ios' || Linking.canOpenURL(link).catch(() => false);

/** Hands a payment over to the Alipay app, which says nothing about it afterwards. */
export async function openAlipay(link: string): Promise<void> {
  const missing = new Error('无法打开支付宝，请确认已安装支付宝客户端');
  if (!(await canOpenAlipay(link))) throw missing;
  await Linking.openURL(link).catch(() => {
    // The phone gives its own reason in English.
    throw missing;
  });
}
