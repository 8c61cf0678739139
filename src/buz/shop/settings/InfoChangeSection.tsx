/*
 * Shows the registered shop information and opens a sheet in which the merchant applies for a
 * change. The form starts from the account; on submission, the current account and the state of
 * pending applications are loaded, and sendExactlyOnce submits the content. After success the form
 * is reset, the sheet closes, the parent is told and a message appears. The rows on the page keep
 * showing the account's values, because a change counts only after approval.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../../api/account/merchant';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { trimmed } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { FormFields } from '../../../components/controls/FormFields';
import { PickerField } from '../../../components/controls/PickerField';
import { TextField } from '../../../components/controls/TextField';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { space } from '../../../components/tokens';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useRecordForm } from '../../../hooks/useRecordForm';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { prefetch } from '../../../services/exactlyOnce/prefetch';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import type { Coordinates } from '../../../services/location/coordinates';
import { createPendingStateLoader } from './createPendingStateLoader';

const TITLE = '申请变更店铺信息';

/**
 * Created once for the module, so the prefetch in loadCurrent and the later sendExactlyOnce call
 * use the same loader.
 */
const loadServerState = createPendingStateLoader(apiService.getMerchantInfoChangeApplyStatus);

interface ShopInfoForm {
  name: string;
  phone: string;
  address: string;
  /** Coordinates of the new address. Without them, the server keeps the old ones. */
  point?: Coordinates;
}

/**
 * Missing values become empty text so that the fields have text to edit. No point is set:
 * coordinates come into the form only when a place is picked on the map.
 */
const toInfoForm = ({ store_name, contact_phone, store_address }: MerchantAccount): ShopInfoForm => ({
  name: store_name ?? '',
  phone: contact_phone ?? '',
  address: store_address ?? '',
});

/**
 * Blank fields are sent as null, not as empty text: a name of three spaces becomes null. Latitude
 * and longitude are either both taken from the picked point or both null.
 */
const toInfoChange = ({ name, phone, address, point }: ShopInfoForm) => ({
  store_name: trimmed(name) || null,
  contact_phone: trimmed(phone) || null,
  store_address: trimmed(address) || null,
  latitude: point?.latitude ?? null,
  longitude: point?.longitude ?? null,
});

interface Props {
  account: MerchantAccount;
  /** Loads the shop's current information, right before a change is sent. */
  loadAccount: () => Promise<ApiResult<MerchantAccount>>;
  onApplied: () => Promise<void>;
}

/** The registered name, phone number and address of the shop. Staff must approve each change. */
export function InfoChangeSection({ account, loadAccount, onApplied }: Props) {
  const [open, setOpen] = useState(false);
  const { values, change, field, reset, busy, send } = useRecordForm(
    { kind: 'shop information', recordId: account.merchant_id },
    toInfoForm(account),
    {
      loadCurrent: async () => {
        // Called before the await below, so that it needn't wait for the account. The result
        // travels in serverState to the prefetchedServerState of the submission.
        const serverState = prefetch(loadServerState);
        // Only data is converted to form values. The rest of the response is passed on as it came,
        // so a failed load keeps its error details, and missing data stays missing.
        const { data, ...response } = await loadAccount();
        return { ...response, data: data && toInfoForm(data), serverState };
      },
    },
  );
  // Read from the account and not from the form's values, so that unsent edits never look like
  // registered information.
  const { name, phone, address } = toInfoForm(account);
  // Address and point are changed together, so the coordinates belong to the address that was
  // picked with them.
  const pickPlace = useChooserScreen(
    'MapPicker',
    (picked) => change({ address: picked.address, point: { latitude: picked.latitude, longitude: picked.longitude } }),
    { title: '选择店铺位置' },
  );

  // Only hides the sheet. The form's state belongs to this component, so typed values aren't reset
  // here.
  const close = () => setOpen(false);
  const beginClose = useRunUnlessClosed(open, close);
  const apply = () => {
    // Must run before the request starts: the function it returns is tied to the sheet as it is
    // now, and is called only after success.
    const closeOwn = beginClose();
    return send(
      (info, showResult, origin, now) =>
        sendExactlyOnce(
          {
            kind: 'shop information',
            content: toInfoChange(info),
            actionName: '店铺信息变更',
            whereToCheck: '店铺设置',
            loadServerState,
            prefetchedServerState: now?.serverState,
            // Sends the content handed back by sendExactlyOnce instead of reading the form again,
            // which may have changed since.
            send: ({ content }) => apiService.submitMerchantInfoChangeApply(content),
            failureMessage: '提交失败',
          },
          showResult,
          origin,
        ),
      async ({ message }, _sent, origin) => {
        // The alert comes last because it waits for the user. By then the form is reset, the sheet
        // is told to close and the parent's refresh has begun without being awaited.
        reset();
        closeOwn();
        void onApplied();
        await showAlertAndWait(origin, '提示', message || '已提交，请等待审核', [{ text: '确定' }]);
      },
    );
  };

  return (
    <>
      <Section title="需申请变更的信息">
        <AppText kind="small" color="textSoft" style={styles.note}>
          店铺名称、店铺地址、联系电话修改需提交申请，审核通过后生效。
        </AppText>
        <DetailRow label="店铺名称" value={name || '—'} />
        <DetailRow label="联系电话" value={phone || '—'} />
        <DetailRow label="店铺地址" value={address || '—'} />
        <View style={styles.begin}>
          <Button kind="outline" size="medium" label="申请变更" onPress={() => setOpen(true)} />
        </View>
      </Section>
      <Sheet
        visible={open}
        title={TITLE}
        onClose={close}
        footer={
          <ButtonRow>
            <CancelButton />
            <Button label={busy ? '提交中…' : '提交申请'} busy={busy} onPress={() => void apply()} />
          </ButtonRow>
        }
      >
        <FormFields>
          <AppText kind="small" color="textSoft">
            提交后需后台审核，通过后生效
          </AppText>
          <TextField label="店铺名称" placeholder="请输入店铺名称" {...field('name')} />
          <TextField
            label="联系电话"
            placeholder="请输入联系电话"
            keyboardType="phone-pad"
            inputMode="tel"
            {...field('phone')}
          />
          <PickerField
            label="店铺地址"
            placeholder="请选择或输入店铺地址"
            value={values.address}
            hint={values.point && `当前坐标：${values.point.latitude.toFixed(6)}, ${values.point.longitude.toFixed(6)}`}
            onPress={pickPlace}
          />
        </FormFields>
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  note: { padding: space.l },
  begin: { padding: space.l },
});
