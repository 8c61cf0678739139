/*
 * Picks a picture by falling through a chain of sources, so a later source is asked only if those
 * before it gave nothing.
 */
import { useLatestResult } from '../../hooks/useLatestResult';
import { imService } from '../../services/chat';
import { ensureMerchantsLoaded, getMerchantFaceUrl, getMerchantInfo } from '../../services/chat/merchantCache';
import { useParams } from '../../services/navigation/useParams';

/**
 * Returns the other user's picture: from the route parameters, or else the shop's logo, or else the picture in the chat
 * service.
 */
export function usePartnerPicture(userId: string, isChatReady: boolean): string | undefined {
  const { faceUrl } = useParams('SingleChat');
  // The key stays undefined until the chat is ready, and also when the route already brings a
  // picture.
  const { data: latest } = useLatestResult(isChatReady && !faceUrl ? userId : undefined, async (id) => {
    await ensureMerchantsLoaded([id]);
    const shop = getMerchantInfo(id);
    const shopLogo = shop && getMerchantFaceUrl(shop);
    if (shopLogo) return shopLogo;
    const conversations = await imService.getConversationList();
    const conversation = conversations.find(({ conversationID }) => conversationID === `c2c_${id}`);
    if (conversation?.faceUrl) return conversation.faceUrl;
    const friend = (await imService.getFriendList()).find(({ userID }) => userID === id);
    return friend?.userProfile?.faceUrl;
  });
  // An empty route picture counts as none here, just as in the key above.
  return faceUrl || latest;
}
