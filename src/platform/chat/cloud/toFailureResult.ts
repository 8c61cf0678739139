import { CODE, type SdkResult } from '../chatSdk.types';

const NOT_FRIENDS = 20009;

/** Maps error codes of the vendor's SDK to the codes that the app handles. Codes that aren't listed stay unchanged. */
const APP_CODES: Record<number, number | undefined> = {
  2025: CODE.NO_NETWORK,
  2800: CODE.NO_NETWORK,
  2801: CODE.NO_ANSWER,
  2805: CODE.NO_NETWORK,
  2024: CODE.NOT_LOGGED_IN,
  2999: CODE.NOT_LOGGED_IN,
  3000: CODE.NOT_LOGGED_IN,
  3001: CODE.NOT_LOGGED_IN,
  3005: CODE.NOT_LOGGED_IN,
  20010: NOT_FRIENDS,
  20011: NOT_FRIENDS,
};

/** Converts an error of the vendor's SDK to a result. An error without a code means that an argument was invalid. */
export function toFailureResult(error: unknown): SdkResult<never> {
  // The SDK rejects with `undefined` if its socket is closed.
  const { code = CODE.INVALID, message = '' } = (error ?? { code: CODE.NO_NETWORK }) as Partial<Error & SdkResult>;
  return { code: APP_CODES[code] ?? code, desc: message };
}
