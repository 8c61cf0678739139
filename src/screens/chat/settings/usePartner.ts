/*
 * Combines the route's parameters with the friend's name and the merchant's shop, where the shop
 * takes precedence.
 */
import { useMerchant } from '../../../domains/chat/useMerchant';
import { getMerchantFaceUrl } from '../../../services/chat/merchantCache';
import { isSystemAccount } from '../../../services/chat/messageAbstract';
import { useParams } from '../../../services/navigation/useParams';
import { useFriendName } from '../../../services/people/useFriendName';

/** Whom the chat is with: merchants go by the name and picture of their shop. */
export function usePartner() {
  // Without a conversation ID, one is built from the user: "42" gives "c2c_42".
  const {
    userId = '',
    nickname: given = '好友',
    faceUrl,
    conversationID = `c2c_${userId}`,
  } = useParams('ChatSettings');
  const nickname = useFriendName(userId, given);
  // System accounts and an empty ID are passed as undefined, so no shop is requested for them.
  const { latest: shop } = useMerchant(userId && !isSystemAccount(userId) ? userId : undefined);
  // A shop without a picture gives undefined, not the picture from the route.
  return {
    userId,
    conversationID,
    nickname: shop?.store_name || nickname,
    faceUrl: shop ? (getMerchantFaceUrl(shop) ?? undefined) : faceUrl,
  };
}
