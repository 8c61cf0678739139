import type { SdkAnswer } from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';

/** Calls the SDK and returns the result code: 0 for success, undefined if the call throws an error. */
export async function callSdk(call: () => SdkAnswer): Promise<number | undefined> {
  try {
    return (await call()).code;
  } catch (error) {
    imWarn('[IMService]', error);
    return undefined;
  }
}

/** Calls the SDK and returns whether the call has succeeded. Never throws. */
export const trySdkCall = async (call: () => SdkAnswer): Promise<boolean> => (await callSdk(call)) === 0;
