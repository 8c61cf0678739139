import { imService } from './IMService';
import { getPossibleMerchantIDs, loadMerchantCacheFromStorage, loadMerchants } from './merchantCache';

/**
 * In the app, only `startUp.ts` may import this module, when chat starts.
 *
 * Screens import the chat service, too, so the build puts it into a shared script. Browsers load that script in time
 * only if the dynamic import is of a module that no other code uses.
 */
export { imService };

// Read the stored shop names now, because the message list shows them as soon as it is opened.
void loadMerchantCacheFromStorage();
imService.addConversationUpdateListener(async () =>
  loadMerchants(getPossibleMerchantIDs(await imService.getConversationList())),
);
