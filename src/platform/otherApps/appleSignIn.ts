import { AppleAuthenticationScope, isAvailableAsync, signInAsync } from 'expo-apple-authentication';
import { Platform } from 'react-native';

/** What Apple reveals about the user. The name and the e-mail address are only included the first time. */
export interface AppleIdentity {
  user: string;
  identityToken: string | null;
  email: string | null;
  fullName: { givenName: string | null; familyName: string | null } | null;
}

export const offersAppleSignIn = Platform.OS === 'ios';

export const isAppleSignInAvailable = isAvailableAsync;

const CANCEL_CODES = ['ERR_REQUEST_CANCELED', 'CANCELED'];

/** Opens Apple's sign-in dialog. Returns `undefined` if the user cancels. */
export async function requestAppleIdentity(): Promise<AppleIdentity | undefined> {
  try {
    return await signInAsync({
      requestedScopes: [AppleAuthenticationScope.EMAIL, AppleAuthenticationScope.FULL_NAME],
    });
  } catch (error) {
    if (CANCEL_CODES.includes((error as { code?: string }).code ?? '')) return undefined;
    throw error;
  }
}
