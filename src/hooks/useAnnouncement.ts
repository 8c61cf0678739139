import { useEffect, useEffectEvent } from 'react';

import { announce } from '../platform/view/announce';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/** Says what has come to stand on the screen, once for each wording, to people who listen to it. */
export function useAnnouncement(words: string | undefined): void {
  const isScreenVisible = useIsScreenVisible();
  const say = useEffectEvent((said: string) => isScreenVisible && announce(said));
  useEffect(() => {
    if (words) say(words);
  }, [words]);
}
