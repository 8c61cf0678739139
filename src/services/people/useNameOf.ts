import { useEffect, useState } from 'react';

import { appEvents } from '../appEvents';
import { getMerchantInfo } from '../chat/merchantCache';

/** The name that a screen was opened with, until the user calls them otherwise. Merchants go by their shop's. */
export function useNameOf(userId: string, given: string): string {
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
