import type { SdkAnswer } from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';

/** True when the SDK carried out the call. */
export async function succeeds(call: () => SdkAnswer): Promise<boolean> {
  try {
    return (await call()).code === 0;
  } catch (error) {
    imWarn('[IMService]', error);
    return false;
  }
}
