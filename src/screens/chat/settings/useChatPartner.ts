import { useMerchantShop } from '../../../domains/chat/useMerchantShop';
import { getMerchantFaceUrl } from '../../../services/chat/merchantCache';
import { isSystemAccount } from '../../../services/chat/messageAbstract';
import { useParams } from '../../../services/navigation/useParams';
import { useFriendName } from '../../../services/people/useFriendName';

/** Returns the other user of the chat. Merchants are shown with the name and logo of their shop. */
export function useChatPartner() {
  const {
    userId = '',
    nickname: initialNickname = '好友',
    faceUrl,
    conversationID = `c2c_${userId}`,
  } = useParams('ChatSettings');
  const nickname = useFriendName(userId, initialNickname);
  const { data: shop } = useMerchantShop(userId && !isSystemAccount(userId) ? userId : undefined);
  return {
    userId,
    conversationID,
    nickname: shop?.store_name || nickname,
    faceUrl: shop ? (getMerchantFaceUrl(shop) ?? undefined) : faceUrl,
  };
}
