import { useRef, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/useAppSelector';

/**
 * Something about a card that only the payment password brings to light. `reveal` checks it, and answers what is to be
 * seen from then on, or why not.
 */
export function useReveal<Card, Shown>(
  reveal: (password: string, card: Card) => Promise<{ shown: Shown } | { refusal: string }>,
) {
  const navigation = useAppNavigation();
  const { data: profile } = useScreenData(apiService.getUserProfile, { none: 'failed' });
  // Knows of one that was set a moment ago.
  const own = useAppSelector(({ user }) => user.profile);
  const [shown, setShown] = useState<Shown>();
  const [asked, setAsked] = useState<Card>();
  /** The card that still waits when the password has been checked. */
  const waiting = useRef<Card>(undefined);

  const askFor = (card: Card | undefined) => {
    waiting.current = card;
    setAsked(card);
  };

  const show = (card: Card) => {
    // While nobody knows whether there is a password, it is asked for.
    if (profile && ![profile, own].some((each) => each?.hasPaymentPassword === true)) {
      return navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true, fromWithdraw: true });
    }
    askFor(card);
  };

  const check = async (password: string): Promise<string | void> => {
    const card = waiting.current;
    if (card === undefined) return;
    const answer = await reveal(password, card);
    if ('refusal' in answer) return answer.refusal;
    if (waiting.current !== card) return;
    setShown(answer.shown);
    askFor(undefined);
  };

  return { shown, asked, show, check, hide: () => setShown(undefined), cancel: () => askFor(undefined) };
}
