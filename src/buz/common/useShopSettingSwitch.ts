import { useState } from 'react';

import type { MerchantAccount } from '../../api/account/merchant';
import { prependServerText, type ApiResult } from '../../api/core/ApiResult';
import type { ScreenData } from '../../hooks/useScreenData';
import { pollUntil } from '../../services/exactlyOnce/pollUntil';

interface Options {
  readIsOn: (shop: MerchantAccount) => boolean;
  /** Returns the fields of the shop that change with the switch. */
  getChanges: (on: boolean) => Partial<MerchantAccount>;
  send: (on: boolean) => Promise<ApiResult>;
  /** Shown if the server gives no reason for the failure. */
  failureMessage: string;
}

/** A setting of the shop that is on or off. The switch only changes after the server has accepted the change. */
export function useShopSettingSwitch(
  account: ScreenData<MerchantAccount>,
  { readIsOn, getChanges, send, failureMessage }: Options,
) {
  /**
   * The shop's data, if it was loaded before a change whose outcome is unknown. Don't read the setting from this data,
   * because it may be outdated.
   */
  const [outdatedShop, setOutdatedShop] = useState<MerchantAccount>();
  const { data: shop, serverData } = account;

  return {
    /** Undefined while the state of the setting is unknown. */
    isOn: shop && serverData !== outdatedShop ? readIsOn(shop) : undefined,
    /** Changes the setting. Returns the error message, or undefined if it has worked. */
    switchTo: async (on: boolean): Promise<string | undefined> => {
      const { success, message, outcomeUnknown, serverText } = await send(on);
      if (success) {
        account.setData((now) => ({ ...now, ...getChanges(on) }));
        return undefined;
      }
      if (!outcomeUnknown) return message || failureMessage;
      // The server may have changed the setting although no response arrived, so load the current state.
      const { data: latestShop } = await pollUntil(account.loadNow, ({ data }) => !data || readIsOn(data) === on);
      if (latestShop) return readIsOn(latestShop) === on ? undefined : (serverText ?? `${failureMessage}，请重试`);
      setOutdatedShop(serverData);
      return prependServerText({ serverText }, '暂未收到结果，请稍后查看');
    },
  };
}
