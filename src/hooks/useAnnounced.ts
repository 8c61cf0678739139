import { useEffect, useEffectEvent } from 'react';

import { announce } from '../platform/view/announce';
import { useInFront } from '../services/navigation/useInFront';

/** Says what has come to stand on the screen, once for each wording, to people who listen to it. */
export function useAnnounced(words: string | undefined): void {
  const inFront = useInFront();
  const say = useEffectEvent((said: string) => inFront && announce(said));
  useEffect(() => {
    if (words) say(words);
  }, [words]);
}
