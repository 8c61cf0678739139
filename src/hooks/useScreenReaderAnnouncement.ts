import { useEffect, useEffectEvent } from 'react';

import { announce } from '../platform/view/announce';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/** Makes screen readers say the text each time it changes, while the screen is visible. */
export function useScreenReaderAnnouncement(text: string | undefined): void {
  const isScreenVisible = useIsScreenVisible();
  const announceText = useEffectEvent((newText: string) => isScreenVisible && announce(newText));
  useEffect(() => {
    if (text) announceText(text);
  }, [text]);
}
