import { useEffect, useState } from 'react';

import { appEvents } from '../appEvents';
import { getMerchantInfo } from '../chat/merchantCache';

/**
 * Returns the name with which the screen was opened, until the user renames the friend. If that name is the friend's
 * shop, it stays.
 */
export function useFriendName(userId: string, given: string): string {
  const [renamed, setRenamed] = useState<{ given: string; name: string }>();
  useEffect(
    () =>
      appEvents.listen('friendRenamed', (friend) => {
        const isShopName = getMerchantInfo(userId)?.store_name === given;
        if (friend.userId === userId && !isShopName) setRenamed({ given, name: friend.name });
      }),
    [userId, given],
  );
  return renamed?.given === given ? renamed.name : given;
}
