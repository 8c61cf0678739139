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
import { addressFieldsOf, renewRegion } from './mapPick';
import { readPastedAddress } from './pastedAddress';
import { saveAddress } from './saveAddress';

const draftOf = (address: Partial<ShippingAddress> = {}): ShippingAddressDraft => ({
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

const INCOMPLETE = '请填写完整信息';

const checksOf = (address: ShippingAddressDraft): Check<ShippingAddressDraft>[] => [
  [!address.receiver_name && INCOMPLETE, 'receiver_name'],
  [!address.mobile && INCOMPLETE, 'mobile'],
  [(!address.province || !address.city) && INCOMPLETE, 'province'],
  [!address.detail_address && INCOMPLETE, 'detail_address'],
  [!isMobileNumber(address.mobile) && '请输入正确的手机号', 'mobile'],
];

/** Another phone may have changed it since this form came up. */
async function readAddress(id: ShippingAddress['id']) {
  const book = prefetch(apiService.getAddresses);
  const { data, ...answer } = await book();
  const stored = readRows(data).find((address) => address.id === id);
  const message = answer.success && !stored ? '该地址已被删除，请返回后重新添加' : answer.message;
  return { ...answer, data: stored && draftOf(stored), message, book };
}

/** Both the paste and the choice of a region need it. */
const loadRegions = () => import('../../services/location/chinaRegionData');

const NO_POINT = { latitude: null, longitude: null };

export function useAddressForm(edited?: ShippingAddress) {
  const { goBack } = useAppNavigation();
  const isUnmounted = useIsUnmounted();
  const book = useAddresses();
  const { run: paste } = useOneAtATime();
  const form = useRecordForm({ kind: 'address', recordId: edited?.id ?? 'new' }, draftOf(edited), {
    check: checksOf,
    clearsAfterSubmit: !edited,
    loadCurrent: edited && (() => readAddress(edited.id)),
    refusalTitle: '保存失败',
  });
  const { values: draft, change } = form;
  useEffect(() => void loadRegions().catch(() => {}), []);

  /** The point on the map belongs to the city that it was picked in. */
  const changeRegion = (region: Pick<ShippingAddressDraft, 'province' | 'city' | 'district'>) =>
    change((old) => {
      const isElsewhere = old.province !== region.province || old.city !== region.city;
      return { ...region, ...(isElsewhere && NO_POINT) };
    });

  const handleSelectMapLocation = useChooserScreen(
    'MapPicker',
    (picked) => change((old) => addressFieldsOf(picked, old)),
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
        const { mobile, receiver, detail, ...region } = readPastedAddress(text, chinaRegionData);
        change({
          ...(mobile && { mobile }),
          ...(receiver && { receiver_name: receiver }),
          ...(detail && { detail_address: detail }),
        });
        changeRegion(renewRegion(draft, region));
        showAlert(origin, '提示', '已自动识别并填充地址信息，请检查并完善');
      } catch (error) {
        log.warn('粘贴识别失败:', error);
        showAlert(origin, '错误', '粘贴识别失败，请手动输入');
      }
    });

  const handleSave = () => {
    const id = edited?.id;
    return form.send(
      (address, showResult, origin, now) => saveAddress(id, address, showResult, origin, now?.book),
      async (_done, _sent, origin) => {
        void book.reload();
        await showAlertAndWait(origin, '提示', id ? '地址修改成功' : '地址添加成功', [{ text: '确定' }]);
        if (!isUnmounted.current) goBack();
      },
    );
  };

  return { ...form, changeRegion, handleSave, handleSelectMapLocation, handlePasteAndParse };
}
