import type { SdkAnswer } from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';

/** What the SDK says to the call, 0 for a success; nothing when it throws. */
export async function codeOf(call: () => SdkAnswer): Promise<number | undefined> {
  try {
    return (await call()).code;
  } catch (error) {
    imWarn('[IMService]', error);
    return undefined;
  }
}

/** True when the SDK carried out the call. */
export const succeeds = async (call: () => SdkAnswer): Promise<boolean> => (await codeOf(call)) === 0;
