/*
 * Offers Apple sign-in in browsers through an imitated page, whose answer becomes the identity.
 */
import type { AppleIdentity } from './appleSignIn';
import { openAppStandIn } from './appStandIn.web';

export const offersAppleSignIn = true;

export const isAppleSignInAvailable = async () => true;

export const requestAppleIdentity = () => openAppStandIn<AppleIdentity>('Apple 登录', '/apple/authorize', {});
