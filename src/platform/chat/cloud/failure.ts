import { CODE, type SdkResult } from '../chatSdk.types';

const NOT_FRIENDS = 20009;

/** The SDK's own numbers; those of the service stay as they are. */
const MEANINGS: Record<number, number | undefined> = {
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

/** What a call of the SDK has failed with. It throws without a number when it can't take an argument. */
export function failure(error: unknown): SdkResult<never> {
  // Nothing at all, once its socket is closed.
  const { code = CODE.INVALID, message = '' } = (error ?? { code: CODE.NO_NETWORK }) as Partial<Error & SdkResult>;
  return { code: MEANINGS[code] ?? code, desc: message };
}
