import { imService } from './IMService';
import { learnMerchants, loadMerchantCacheFromStorage, partnersIn } from './merchantCache';

/**
 * The service for the start of the app, which loads it later. Screens hold it as well: what they share lies in another
 * script, and only a part of the app that nobody else holds, as this one, makes a browser fetch that first.
 */
export { imService };

// The message list may be opened any moment, and names shops from its first frame on.
void loadMerchantCacheFromStorage();
imService.addConversationUpdateListener(async () => learnMerchants(partnersIn(await imService.getConversationList())));
