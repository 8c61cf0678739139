/*
 * Keeps the values of the form for a new or an existing address and offers the actions that fill
 * and save it. The map, the clipboard and the region picker all write through the form's change
 * function, and coordinates are dropped when the city no longer fits them. Saving an existing
 * address first loads the stored one and hands the same loader on to saveAddress, so that the
 * address book needn't be requested again. After a successful save the list is reloaded and the
 * screen closes.
 */
import { useEffect } from 'react';

import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber, readRows } from '../../api/core/fields';
import { useAddresses } from '../../domains/account/useAddresses';
import { useChooserScreen } from '../../hooks/useChooserScreen';
import type { Check } from '../../hooks/useFieldErrors';
import { useIsUnmounted } from '../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useRecordForm } from '../../hooks/useRecordForm';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import { readClipboard } from '../../platform/device/clipboard';
import { log } from '../../platform/log';
import { prefetch } from '../../services/exactlyOnce/prefetch';
import { isMobileNumber } from '../../services/formats/contactFormats';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { parsePastedAddress } from './parsePastedAddress';
import { saveAddress } from './saveAddress';
import { mergeRegion, toAddressFields } from './toAddressFields';

/**
 * A coordinate of 0 becomes null as well as a missing one, so the draft has a single way to say
 * that there is no position. The default flag is always 1 or 0, whatever form the server uses for
 * it.
 */
const toAddressDraft = (address: Partial<ShippingAddress> = {}): ShippingAddressDraft => ({
  receiver_name: address.receiver_name ?? '',
  mobile: address.mobile ?? '',
  province: address.province ?? '',
  city: address.city ?? '',
  district: address.district ?? '',
  detail_address: address.detail_address ?? '',
  is_default: readFlag(address.is_default) ? 1 : 0,
  latitude: readNumber(address.latitude) || null,
  longitude: readNumber(address.longitude) || null,
});

const INCOMPLETE_MESSAGE = '请填写完整信息';

/**
 * A missing city is reported at the province field. A missing district is accepted, since some
 * cities have none.
 */
const getAddressChecks = (address: ShippingAddressDraft): Check<ShippingAddressDraft>[] => [
  [!address.receiver_name && INCOMPLETE_MESSAGE, 'receiver_name'],
  [!address.mobile && INCOMPLETE_MESSAGE, 'mobile'],
  [(!address.province || !address.city) && INCOMPLETE_MESSAGE, 'province'],
  [!address.detail_address && INCOMPLETE_MESSAGE, 'detail_address'],
  [!isMobileNumber(address.mobile) && '请输入正确的手机号', 'mobile'],
];

/**
 * Loads the stored address again before saving, because another device may have changed it since the form was opened.
 */
async function loadAddress(id: ShippingAddress['id']) {
  // Returned along with the data, so that saveAddress can use this loader for its own look at the
  // address book.
  const loadAddresses = prefetch(apiService.getAddresses);
  const { data, ...response } = await loadAddresses();
  const stored = readRows(data).find((address) => address.id === id);
  // Only a successful answer without this id means that the address was deleted. After a failed
  // request the list is missing too, and the message of the response has to stay.
  const message = response.success && !stored ? '该地址已被删除，请返回后重新添加' : response.message;
  return { ...response, data: stored && toAddressDraft(stored), message, loadAddresses };
}

/** Loads the table of all Chinese regions. Pasting an address and the region picker both need it. */
const loadRegions = () => import('../../services/location/chinaRegionData');

const NO_COORDINATES = { latitude: null, longitude: null };

export function useAddressForm(edited?: ShippingAddress) {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const addresses = useAddresses();
  const { run: paste } = useOneAtATime();
  // New addresses share the record id 'new' and have no stored version to load before sending.
  const form = useRecordForm({ kind: 'address', recordId: edited?.id ?? 'new' }, toAddressDraft(edited), {
    check: getAddressChecks,
    clearsAfterSubmit: !edited,
    loadCurrent: edited && (() => loadAddress(edited.id)),
    refusalTitle: '保存失败',
  });
  const { values: draft, change } = form;
  // Starts loading early, so that pasting needn't wait for the table. A failure is ignored here
  // because pasting loads it again and reports the error itself.
  useEffect(() => void loadRegions().catch(() => {}), []);

  /** Removes the coordinates if the city has changed, because they belong to a place in the old city. */
  const changeRegion = (region: Pick<ShippingAddressDraft, 'province' | 'city' | 'district'>) =>
    change((old) => {
      // Moving from 南明区 to another district of 贵阳市 keeps the coordinates, while the same district
      // name in another city loses them.
      const isOtherCity = old.province !== region.province || old.city !== region.city;
      return { ...region, ...(isOtherCity && NO_COORDINATES) };
    });

  const handleSelectMapLocation = useChooserScreen(
    'MapPicker',
    (picked) => change((old) => toAddressFields(picked, old)),
    {
      title: '选择收货地址',
    },
  );

  const handlePasteAndParse = () =>
    paste(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: '粘贴识别' };
      try {
        const text = await readClipboard();
        if (!text) return showAlert(origin, '提示', '剪贴板为空');
        const { chinaRegionData } = await loadRegions();
        const { mobile, receiver, detail, ...region } = parsePastedAddress(text, chinaRegionData);
        // Only the parts that were recognized are replaced. A text without a mobile number leaves
        // the one that was typed in.
        change({
          ...(mobile && { mobile }),
          ...(receiver && { receiver_name: receiver }),
          ...(detail && { detail_address: detail }),
        });
        // Goes through changeRegion rather than the change above, so that coordinates of the old
        // city don't stay with a pasted address in another one.
        changeRegion(mergeRegion(draft, region));
        showAlert(origin, '提示', '已自动识别并填充地址信息，请检查并完善');
      } catch (error) {
        log.warn('粘贴识别失败:', error);
        showAlert(origin, '错误', '粘贴识别失败，请手动输入');
      }
    });

  const handleSave = () => {
    const id = edited?.id;
    return form.send(
      (address, showResult, origin, current) => saveAddress(id, address, showResult, origin, current?.loadAddresses),
      async (_done, _sent, origin) => {
        // Not awaited, so the confirmation doesn't have to wait for the list.
        void addresses.reload();
        await showAlertAndWait(origin, '提示', id ? '地址修改成功' : '地址添加成功', [{ text: '确定' }]);
        // The screen may have been left while the dialog was open, and going back then would close
        // a different one.
        if (!isUnmounted.current) goBack();
      },
    );
  };

  return { ...form, changeRegion, handleSave, handleSelectMapLocation, handlePasteAndParse };
}
