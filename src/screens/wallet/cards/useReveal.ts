import { useRef, useState } from 'react';

import type { BankCard } from '../../../api/account/bankCards';
import { apiService } from '../../../api/ApiService';
import type { Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** The whole number of one card, which only the payment password brings to light. */
export function useReveal() {
  const navigation = useAppNavigation();
  const { data: profile } = useScreenData(apiService.getUserProfile);
  const [shownId, setShownId] = useState<Id>();
  const [asked, setAsked] = useState<BankCard>();
  /** The card that still waits when the password has been checked. */
  const waiting = useRef<BankCard>(undefined);

  const askFor = (card: BankCard | undefined) => {
    waiting.current = card;
    setAsked(card);
  };

  const show = (card: BankCard) => {
    // While nobody knows whether there is a password, it is asked for.
    if (profile && profile.hasPaymentPassword !== true) {
      return navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true, fromWithdraw: true });
    }
    askFor(card);
  };

  const check = async (password: string): Promise<string | void> => {
    const card = waiting.current;
    const { success, message, unanswered } = await apiService.verifyPaymentPassword(password);
    if (!success) return (unanswered && message) || '支付密码错误，请重新输入';
    if (!card || waiting.current !== card) return;
    setShownId(card.id);
    askFor(undefined);
  };

  return { shownId, asked, show, check, hide: () => setShownId(undefined), cancel: () => askFor(undefined) };
}
