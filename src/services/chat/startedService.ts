import { imService } from './IMService';
import { ensureMerchantsLoaded, getPossibleMerchantIDs, loadMerchantCacheFromStorage } from './merchantCache';

/**
 * In the app, only `startUp.ts` may import this module, when chat starts.
 *
 * The reason is how the build splits the code. Screens import the chat service, too, so it is in a shared script.
 * Browsers load this script in time only if the dynamic import in `startUp.ts` is of a module that no other code uses.
 */
export { imService };

// Read the stored shop names now, because the message list shows them as soon as it is opened.
void loadMerchantCacheFromStorage();
imService.addConversationUpdateListener(async () =>
  ensureMerchantsLoaded(getPossibleMerchantIDs(await imService.getConversationList())),
);
