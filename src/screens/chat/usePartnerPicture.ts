import { useLatestResult } from '../../hooks/useLatestResult';
import { imService } from '../../services/chat';
import { getMerchantFaceUrl, getMerchantInfo, loadMerchants } from '../../services/chat/merchantCache';
import { useParams } from '../../services/navigation/useParams';

/** The partner's picture: the one that the chat was opened with, else the shop's, else what chat knows of the person. */
export function usePartnerPicture(userId: string, isChatReady: boolean): string | undefined {
  const { faceUrl } = useParams('SingleChat');
  const { latest } = useLatestResult(isChatReady && !faceUrl ? userId : undefined, async (id) => {
    await loadMerchants([id]);
    const shop = getMerchantInfo(id);
    const ofShop = shop && getMerchantFaceUrl(shop);
    if (ofShop) return ofShop;
    const talks = await imService.getConversationList();
    const talk = talks.find(({ conversationID }) => conversationID === `c2c_${id}`);
    if (talk?.faceUrl) return talk.faceUrl;
    const friend = (await imService.getFriendList()).find(({ userID }) => userID === id);
    return friend?.userProfile?.faceUrl;
  });
  return faceUrl || latest;
}
