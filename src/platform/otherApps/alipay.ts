import { Linking, Platform } from 'react-native';

/**
 * Returns `false` if the Alipay app certainly can't be opened. Always `true` on Android, which can't check this for
 * apps that the manifest doesn't name. If an Android phone has no Alipay, `openAlipay` throws.
 */
export const mightHaveAlipay = async (link: string): Promise<boolean> =>
  Platform.OS !== 'ios' || Linking.canOpenURL(link).catch(() => false);

/** Opens a payment in the Alipay app. Alipay doesn't report whether the user has paid. */
export async function openAlipay(link: string): Promise<void> {
  const notInstalled = new Error('无法打开支付宝，请确认已安装支付宝客户端');
  if (!(await mightHaveAlipay(link))) throw notInstalled;
  await Linking.openURL(link).catch(() => {
    // Replace the phone's own error message, which is in English.
    throw notInstalled;
  });
}
