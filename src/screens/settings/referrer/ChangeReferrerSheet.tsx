/*
 * Collects a new referral code and a verification code, then submits the change of referrer
 * through `sendExactlyOnce`. The referral code can be typed or scanned; the verification code is
 * requested from here and has its own busy state and countdown. A submission is described by its
 * normalised referral code, which is also used to find a matching success in the server's records.
 * After success, the sheet closes, the form is emptied, and the parent learns that the status has
 * changed.
 */
import { StyleSheet, View } from 'react-native';

import type { ReferrerRebindRecord } from '../../../api/account/referrer';
import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { CODE_LENGTH, VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { space } from '../../../components/tokens';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useCountdown } from '../../../hooks/useCountdown';
import { useForm } from '../../../hooks/useForm';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { extractInviteCodeOrKeepText } from '../../../services/referral/inviteCode';

interface Props {
  visible: boolean;
  onClose: () => void;
  onRebound: () => void;
}

/**
 * `phoneMasked` isn't typed by the user. It comes from the server's answer to the code request and
 * is kept with the form values for the hint above the code field.
 */
const EMPTY = { referralCode: '', code: '', phoneMasked: '' };

/** Lets the user switch to another referrer. The input stays while the user scans a referral code on another screen. */
export function ChangeReferrerSheet({ visible, onClose, onRebound }: Props) {
  const { values, change, field, reset, busy, submit } = useForm({ kind: 'referrer', recordId: 'own' }, EMPTY, {
    transientFields: ['code', 'phoneMasked'],
  });
  const countdown = useCountdown();
  // Separate from the form's `busy`, so that requesting a code doesn't make the submit button look
  // busy.
  const codeRequest = useOneAtATime();
  const scanReferralCode = useChooserScreen('ScanCode', (referralCode) => change({ referralCode }));

  const handleSendReferrerRebindCode = () =>
    codeRequest.run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: '更换达人验证码' };
      const { success, message, data } = await apiService.sendReferrerRebindCode();
      // Returns before the countdown starts, so a failed request doesn't make the user wait for
      // the next attempt.
      if (!success) return showAlert(origin, '提示', message || '发送验证码失败');
      countdown.start();
      const phoneMasked = readText(data?.phoneMasked);
      // An answer without a number keeps the one already shown instead of replacing it with empty
      // text.
      if (phoneMasked) change({ phoneMasked });
      showAlert(origin, '提示', phoneMasked ? `验证码已发送至 ${phoneMasked}` : message || '验证码已发送');
    });

  const beginClose = useRunUnlessClosed(visible, onClose);
  const handleSubmitReferrerRebind = () =>
    submit(({ referralCode, code }, origin) => {
      // Taken at the start of the submission and called only once the change is confirmed.
      const close = beginClose();
      // `target` is trimmed and in capitals, so " ab12 " becomes "AB12", and the same code in
      // another spelling counts as the same target. `unsavedData` keeps both inputs as entered,
      // and `send` passes them on in that form.
      return sendExactlyOnce(
        {
          kind: 'rebind referrer',
          target: referralCode.trim().toUpperCase(),
          unsavedData: { referralCode, code },
          actionName: `推荐码 ${referralCode.trim().toUpperCase()}`,
          whereToCheck: '换绑记录',
          // Answers whether this change is already on the server. The data is the id of the
          // matching record, or undefined if there is none; the other response fields pass
          // through, so a failed load isn't mistaken for "no match".
          loadServerState: async ({ target }) => {
            const { data, ...response } = await apiService.getReferrerRebindRecords();
            // A failed record with the same code doesn't count. The stored code is put in capitals
            // because `target` is: "ab12" with status "success" matches "AB12".
            const isThisRebind = ({ new_referral_code, status }: ReferrerRebindRecord) =>
              status === 'success' && readText(new_referral_code).toUpperCase() === target;
            return { ...response, data: readRows(data?.list).find(isThisRebind)?.id };
          },
          send: ({ unsavedData }) => apiService.submitReferrerRebind(unsavedData),
          failureMessage: '换绑失败',
        },
        async (rebound, origin) => {
          // The reason has been shown by then. Returning here keeps the sheet open and the input
          // in place for another attempt.
          if (showReasonIfNotDone(rebound, origin)) return false;
          close();
          reset();
          // Runs before the alert is awaited, so the settings row is already up to date while the
          // success message is on the screen.
          onRebound();
          await showAlertAndWait(origin, '提示', rebound.message || '换绑成功');
          return true;
        },
        origin,
      );
    });

  // Spaces around the codes don't count, but the verification code must have exactly `CODE_LENGTH`
  // characters. This only enables the button; whether the codes are valid is for the server to
  // decide.
  const isFilled = values.referralCode.trim() !== '' && values.code.trim().length === CODE_LENGTH;
  return (
    <Sheet
      largeTitle
      visible={visible}
      title="换绑推荐人"
      onClose={onClose}
      footer={
        <Button
          label={busy ? '提交中...' : '提交申请并换绑'}
          busy={busy}
          disabled={!isFilled}
          onPress={() => void handleSubmitReferrerRebind()}
        />
      }
    >
      <AppText color="textSoft">请输入新的达人推荐码，并完成短信验证码校验</AppText>
      <View style={styles.field}>
        <View style={styles.head}>
          <AppText strong>新的达人推荐码</AppText>
          <TextLink icon="xsaoyisao" label="扫一扫识别推荐码" onPress={scanReferralCode} />
        </View>
        <TextField
          placeholder="请输入新的达人推荐码"
          autoCapitalize="none"
          autoCorrect={false}
          {...field('referralCode')}
          onChangeText={(text) => change({ referralCode: extractInviteCodeOrKeepText(text) })}
        />
      </View>
      <View style={styles.field}>
        <View>
          <AppText strong>验证码</AppText>
          <AppText kind="small" color="textSoft">
            {values.phoneMasked ? `验证码将发送至 ${values.phoneMasked}` : '验证码将发送至当前绑定手机号'}
          </AppText>
        </View>
        <VerificationCodeField
          icon={undefined}
          placeholder="请输入6位验证码"
          sendLabel={codeRequest.busy ? '发送中' : '发送验证码'}
          secondsLeft={countdown.seconds}
          sendDisabled={codeRequest.busy}
          onSend={() => void handleSendReferrerRebindCode()}
          {...field('code')}
        />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s, paddingTop: space.s },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
});
