import { useEffect, useState } from 'react';

import { appEvents } from '../appEvents';
import { getMerchantInfo } from '../chat/merchantCache';

/**
 * Returns the name with which the screen was opened, until the user renames the friend. Merchants keep the name of
 * their shop.
 */
export function useFriendName(userId: string, given: string): string {
  const [renamed, setRenamed] = useState<{ given: string; name: string }>();
  useEffect(
    () =>
      appEvents.listen('friendRenamed', (friend) => {
        if (friend.userId === userId && !getMerchantInfo(userId)) setRenamed({ given, name: friend.name });
      }),
    [userId, given],
  );
  return renamed?.given === given ? renamed.name : given;
}
