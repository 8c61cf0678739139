import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { appEvents, type FollowChange } from '../appEvents';
import { setFollowing } from './setFollowing';

/**
 * Lets the user follow and unfollow authors. While a request for an author is running, further presses for this author
 * are ignored. `onChange` is also called for changes on other screens.
 */
export function useFollowActions(onChange: (change: FollowChange) => void) {
  const runningAuthors = useRef(new Set<string>());
  const [busy, setBusy] = useState<string[]>([]);
  const handleChange = useEffectEvent(onChange);
  useEffect(() => appEvents.listen('life:videoAuthorFollowChanged', (change) => handleChange(change)), []);

  /**
   * `showFollowing` updates the screen before the server has answered. If the request fails, `showFollowing` is called
   * again with the old state.
   */
  const follow = async (authorUuid: string, shouldFollow: boolean, showFollowing?: (isFollowing: boolean) => void) => {
    if (runningAuthors.current.has(authorUuid)) return;
    runningAuthors.current.add(authorUuid);
    setBusy([...runningAuthors.current]);
    showFollowing?.(shouldFollow);
    if (!(await setFollowing(authorUuid, shouldFollow))) showFollowing?.(!shouldFollow);
    runningAuthors.current.delete(authorUuid);
    setBusy([...runningAuthors.current]);
  };

  return { isBusy: (authorUuid: string) => busy.includes(authorUuid), follow };
}
