import { useState } from 'react';

import type { MerchantAccount } from '../../api/account/merchant';
import { outcomeUnknownMessage, type ApiResult } from '../../api/core/ApiResult';
import type { ScreenData } from '../../hooks/useScreenData';
import { pollUntil } from '../../services/exactlyOnce/pollUntil';

interface Options {
  isOn: (shop: MerchantAccount) => boolean;
  /** What the shop's record says once it is turned. */
  turned: (on: boolean) => Partial<MerchantAccount>;
  send: (on: boolean) => Promise<ApiResult>;
  /** What people read when the platform has no words of its own. */
  failed: string;
}

/** Something about a shop that is on or off, and that only the platform can turn. */
export function useShopSwitch(account: ScreenData<MerchantAccount>, { isOn, turned, send, failed }: Options) {
  /** What was known before a change whose outcome nobody knows: it says nothing any more. */
  const [outdated, setOutdated] = useState<MerchantAccount>();
  const { data: shop, serverData } = account;

  return {
    /** Nothing while nobody knows. */
    on: shop && serverData !== outdated ? isOn(shop) : undefined,
    /** Yields why it wasn't turned. */
    turn: async (on: boolean): Promise<string | undefined> => {
      const { success, message, outcomeUnknown, serverText } = await send(on);
      if (success) {
        account.setData((now) => ({ ...now, ...turned(on) }));
        return undefined;
      }
      if (!outcomeUnknown) return message || failed;
      // It may have been turned all the same: the platform knows how it stands.
      const { data: now } = await pollUntil(account.loadNow, ({ data }) => !data || isOn(data) === on);
      if (now) return isOn(now) === on ? undefined : (serverText ?? `${failed}，请重试`);
      setOutdated(serverData);
      return outcomeUnknownMessage({ serverText }, '暂未收到结果，请稍后查看');
    },
  };
}
