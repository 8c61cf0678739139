import type { AppleIdentity } from './appleSignIn';
import { openOtherApp } from './otherApp.web';

export const offersAppleSignIn = true;

export const isAppleSignInAvailable = async () => true;

export const requestAppleIdentity = () => openOtherApp<AppleIdentity>('Apple 登录', '/apple/authorize', {});
