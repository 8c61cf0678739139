/*
 * Decides what happens to an address that is chosen in the address book, depending on the picker
 * target in the route parameters. The checkout gets it as a navigation parameter and the diamond
 * exchange as an app event, while the two group buying targets send the receiver to the server
 * first and go back only afterwards. Both of those run through the same one-at-a-time guard, whose
 * busy state is returned as saving.
 */
import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { trimmed } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert } from '../../platform/alerts/alert';
import { formatAddressLine, receiverOf } from '../../services/addresses/addresses';
import { appEvents } from '../../services/appEvents';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { settle } from '../../services/settle/settle';

/** Hands the chosen address to whoever opened the book for it, and leads back there. */
export function useAddressPicker() {
  const navigation = useAppNavigation();
  const { pickerTarget, talentGroupBuyOrderId: orderId, talentGroupBuyShareUuid } = useParams('Address');
  const { busy: saving, run } = useOneAtATime();

  // A failure leaves the book open, so that the user can try again or choose another address.
  const sendAlong = async (address: ShippingAddress) => {
    if (!orderId) return;
    const answer = await apiService.updateTalentGroupBuyOrderReceiver(orderId, receiverOf(address));
    if (!answer.success) return showAlert(answer.unanswered ? '提示' : '保存失败', answer.message || '请稍后重试');
    showAlert('提示', '收货地址已保存');
    navigation.goBack();
  };

  const joinGroup = async (address: ShippingAddress) => {
    const group = trimmed(talentGroupBuyShareUuid);
    if (!group) return;
    const joined = await settle({
      what: `join group buy ${group}`,
      where: '我的拼团',
      // Finds out whether the user already takes part, by looking for a participant id. An
      // unanswered request is passed on as it is, because it says nothing about that, whereas a
      // refusal counts as an answer without an id.
      trace: async () => {
        const answer = await apiService.getTalentGroupBuyMyParticipant(orderId ?? '');
        // Whoever takes no part yet is refused.
        return answer.unanswered ? answer : { success: true, data: answer.data?.participantId };
      },
      send: () => apiService.joinTalentGroupBuyOrder(group, receiverOf(address)),
    });
    // Just a refusal keeps the book open. Any other outcome shows its message, or the reminder to
    // pay, and leads back.
    if (joined.outcome === 'refused') return showAlert('参团失败', joined.message);
    showAlert('提示', joined.message || '请完成支付以参团');
    navigation.goBack();
  };

  const use = async (address: ShippingAddress) => {
    switch (pickerTarget) {
      case 'terminal_checkout': {
        const { receiver_name, mobile } = address;
        const receiverPrefill = { receiver_name, mobile, full_address: formatAddressLine(address) };
        return navigation.popTo('TerminalCheckout', { receiverPrefill });
      }
      case 'talent_group_buy':
        return run(() => sendAlong(address));
      case 'talent_group_buy_join':
        return run(() => joinGroup(address));
      case 'member_diamond_exchange':
        appEvents.emit('member_diamond_exchange_address_selected', address);
        return navigation.goBack();
      // Without a known target, choosing an address does nothing here.
      default:
        return undefined;
    }
  };

  return { saving, use };
}
