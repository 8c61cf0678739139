/*
 * Builds the shop's delivery details from two loads: the merchant account passed in by the caller,
 * and the phone number and real name fetched here. Both loads feed a single hint, which is empty
 * only when the shop can be used. applyShopAddress depends on that hint: it either stores the shop
 * as receiver or shows the hint and, after a failed load, starts both loads again.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { isExistenceUnknown } from '../../../api/core/ApiResult';
import { trimmed } from '../../../api/core/fields';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import { toOrderReceiver } from '../../../services/addresses/addresses';
import type { Receiver, ReceiverSource } from '../../../services/mall/terminalPurchase';
import type { useMerchantAccount } from '../../common/useMerchantAccount';

const LOADING_HINT = '加载店铺与账号资料…';

/** Lets the user choose who receives the order: the shop itself, or an address from the address book. */
export function useReceiverChoice(account: ReturnType<typeof useMerchantAccount>) {
  // Stays undefined until the user picks something, so the returned object then has no source or
  // receiver. The receiver is a snapshot: a later reload doesn't change it.
  const [chosen, setChosen] = useState<{ source: ReceiverSource; receiver: Receiver }>();
  const owner = useScreenData(
    async () => {
      const [profile, card] = await Promise.all([
        apiService.getUserProfile(),
        apiService.getRealnameIdCardForMerchant(),
      ]);
      // A failed profile request always fails the load. A failed card request does so only if a
      // card may still exist; otherwise the name stays empty and the hint asks for "实名姓名".
      const missing = !profile.success ? profile : isExistenceUnknown(card) ? card : undefined;
      if (missing) return { ...missing, success: false, data: undefined };
      return { success: true, data: { phone: trimmed(profile.data?.phone), name: trimmed(card.data?.realName) } };
    },
    { whenEmpty: 'failed' },
  );

  // A failure counts only while its data is absent, so a failed reload doesn't take away details
  // that are already there. The account's failure is named first.
  const failure = (!account.data && account.failure) || (!owner.data && owner.failure) || undefined;
  const shop = account.data && owner.data ? { ...owner.data, address: trimmed(account.data.store_address) } : undefined;
  // While nothing has loaded or failed, this is the loading text, which blocks the shop option
  // without causing a reload.
  const hint = shop ? getMissingDetailsHint(shop) : (failure ?? LOADING_HINT);

  const openAddressBook = useChooserScreen('Address', (address) => {
    const { receiver_name, receiver_phone, receiver_address } = toOrderReceiver(address);
    setChosen({
      source: 'address',
      receiver: { name: trimmed(receiver_name), phone: trimmed(receiver_phone), address: receiver_address },
    });
  });

  const applyShopAddress = () => {
    if (shop && !hint) return setChosen({ source: 'shop', receiver: shop });
    presentAlert('提示', hint);
    // Reloading helps only after a failed load. Missing details have to be filled in by the user
    // elsewhere.
    if (failure) void Promise.all([account.reload(), owner.reload()]);
  };

  return { ...chosen, shop, hint, isLoading: !shop && !failure, applyShopAddress, openAddressBook };
}

/**
 * Returns a hint that names the missing delivery details of the shop, such as its phone number, or an empty string if
 * none are missing.
 */
function getMissingDetailsHint({ address, phone, name }: Receiver): string {
  // With an address but no phone or name, this gives "缺少账号手机号、实名姓名…".
  const missing = [!address && '店铺地址', !phone && '账号手机号', !name && '实名姓名'].filter(Boolean);
  return missing.length > 0
    ? `缺少${missing.join('、')}，请到店铺设置 / 账号资料 / 实名认证完善，或使用「收货地址」`
    : '';
}
