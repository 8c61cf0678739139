import { Linking, Platform } from 'react-native';

/**
 * Whether the Alipay app can be opened. Always `true` on Android, which answers only for apps that are named in the
 * manifest. If Alipay is missing there, `openAlipay` fails.
 */
export const canOpenAlipay = async (link: string): Promise<boolean> =>
  Platform.OS !== 'ios' || Linking.canOpenURL(link).catch(() => false);

/** Opens a payment in the Alipay app. Alipay doesn't report whether the user has paid. */
export async function openAlipay(link: string): Promise<void> {
  const notInstalled = new Error('无法打开支付宝，请确认已安装支付宝客户端');
  if (!(await canOpenAlipay(link))) throw notInstalled;
  await Linking.openURL(link).catch(() => {
    // Replace the phone's own error message, which is in English.
    throw notInstalled;
  });
}
