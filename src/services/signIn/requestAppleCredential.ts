import type { AppleCredential } from '../../api/account/signIn';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { isAppleSignInAvailable, offersAppleSignIn, requestAppleIdentity } from '../../platform/otherApps/appleSignIn';

/**
 * Opens Apple's sign-in. Returns undefined if the user cancelled or has already seen a message. Throws an error with a
 * message for the user.
 */
export async function requestAppleCredential(origin: DialogOrigin): Promise<AppleCredential | undefined> {
  if (!offersAppleSignIn) return void presentAlert('提示', '苹果登录仅支持 iOS');
  if (!(await isAppleSignInAvailable()))
    return void showAlert(origin, '提示', '未安装 Apple 登录依赖：通过 Apple 登录');

  const identity = await requestAppleIdentity();
  if (!identity) return undefined;
  if (!identity.identityToken) throw new Error('未获取到 Apple identityToken');
  const { givenName, familyName } = identity.fullName ?? {};
  return {
    identityToken: identity.identityToken,
    userIdentifier: identity.user,
    email: identity.email || null,
    fullName: givenName || familyName ? { givenName: givenName || null, familyName: familyName || null } : null,
  };
}
