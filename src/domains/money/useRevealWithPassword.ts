import { useRef, useState } from 'react';

import { usePaymentPasswordStatus } from './usePaymentPasswordStatus';

/**
 * Shows hidden data of a card, such as its number, after the user has entered the payment password. `reveal` checks the
 * password and returns the data, or the reason for a refusal.
 */
export function useRevealWithPassword<Card, Shown>(
  reveal: (password: string, card: Card) => Promise<{ shown: Shown } | { refusal: string }>,
) {
  const { isMissing, openSetup } = usePaymentPasswordStatus();
  const [revealed, setRevealed] = useState<Shown>();
  const [cardToReveal, setCardToReveal] = useState<Card>();
  /**
   * The card whose data the user wants to see. A ref, so that the code after the password check notices whether the
   * user has cancelled in the meantime.
   */
  const pendingCard = useRef<Card>(undefined);

  const requestPassword = (card: Card | undefined) => {
    pendingCard.current = card;
    setCardToReveal(card);
  };

  const startReveal = (card: Card) => {
    // `isMissing` is also false if the profile hasn't loaded. Ask for the password then, too.
    if (isMissing) openSetup();
    else requestPassword(card);
  };

  const submitPassword = async (password: string): Promise<string | void> => {
    const card = pendingCard.current;
    if (card === undefined) return;
    const response = await reveal(password, card);
    if ('refusal' in response) return response.refusal;
    if (pendingCard.current !== card) return;
    setRevealed(response.shown);
    requestPassword(undefined);
  };

  return {
    revealed,
    cardToReveal,
    startReveal,
    submitPassword,
    hide: () => setRevealed(undefined),
    cancel: () => requestPassword(undefined),
  };
}
