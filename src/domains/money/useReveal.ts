import { useRef, useState } from 'react';

import { usePaymentPassword } from './usePaymentPassword';

/**
 * Something about a card that only the payment password brings to light. `reveal` checks it, and answers what is to be
 * seen from then on, or why not.
 */
export function useReveal<Card, Shown>(
  reveal: (password: string, card: Card) => Promise<{ shown: Shown } | { refusal: string }>,
) {
  const { missing, setUp } = usePaymentPassword();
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
    if (missing) setUp();
    else askFor(card);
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
