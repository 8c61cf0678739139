import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { appEvents, type FollowChange } from '../appEvents';
import { followAuthor } from './follow';

/** Follows people, one request at a time for each of them; `onChange` hears what is done here and elsewhere. */
export function useFollowing(onChange: (change: FollowChange) => void) {
  const running = useRef(new Set<string>());
  const [busy, setBusy] = useState<string[]>([]);
  const hear = useEffectEvent(onChange);
  useEffect(() => appEvents.listen('life:videoAuthorFollowChanged', (change) => hear(change)), []);

  /** `show` draws the wish at once, and takes it back when it doesn't come about. */
  const follow = async (authorUuid: string, wanted: boolean, show?: (isFollowing: boolean) => void) => {
    if (running.current.has(authorUuid)) return;
    running.current.add(authorUuid);
    setBusy([...running.current]);
    show?.(wanted);
    if (!(await followAuthor(authorUuid, wanted))) show?.(!wanted);
    running.current.delete(authorUuid);
    setBusy([...running.current]);
  };

  return { isBusy: (authorUuid: string) => busy.includes(authorUuid), follow };
}
