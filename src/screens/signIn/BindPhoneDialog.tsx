/*
 * Collects a phone number and an SMS code to finish a WeChat or Apple sign-in that came back with
 * a ticket. The outer component keeps the SMS state and the inner one keeps the typed text.
 * Submitting goes through the `signIn` function of the parent, with the referral step wrapped
 * around the request that binds the phone.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { hasPhoneNumberLength, PhoneField } from '../../components/controls/PhoneField';
import { SLIDE_VERIFY_TITLE, SlideVerifyContent } from '../../components/controls/SlideVerifyDialog';
import { VerificationCodeField } from '../../components/controls/VerificationCodeField';
import { Dialog } from '../../components/layers/Dialog';
import { useSmsCode, type SmsCode } from '../../hooks/useSmsCode';
import { presentAlert } from '../../platform/alerts/alert';
import { dismissKeyboard } from '../../platform/view/enterKey';
import { getDeviceInfo } from '../../services/device/deviceIdentity';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { ReferralField } from './ReferralField';
import { useReferralSignIn } from './useReferralSignIn';
import { AGREEMENT_REQUIRED_TEXT, type BindTicket, type useSignIn } from './useSignIn';

interface Props {
  ticket?: BindTicket;
  agreed: boolean;
  busy: boolean;
  signIn: ReturnType<typeof useSignIn>['signIn'];
  onClose: () => void;
}

/**
 * Asks users who sign in by WeChat or Apple for the first time to bind a phone number. Each new `ticket` empties the
 * form.
 */
export function BindPhoneDialog({ ticket, ...props }: Props) {
  // The SMS state lives here and not in the form, so it survives when the form is closed or
  // replaced for another ticket.
  const smsCode = useSmsCode();
  // The key makes React mount a new form for another ticket, which resets the phone, the code and
  // the referral state. Without a ticket nothing is rendered.
  return ticket && <BindPhoneForm key={ticket.ticket} ticket={ticket} smsCode={smsCode} {...props} />;
}

const HINTS = {
  wechat: '微信授权成功。为完成注册或登录，请验证并绑定本机常用手机号。',
  apple: 'Apple 登录成功。为完成注册或登录，请验证并绑定本机常用手机号。',
};

function BindPhoneForm({
  ticket,
  agreed,
  busy,
  signIn,
  onClose,
  smsCode,
}: Props & { ticket: BindTicket; smsCode: SmsCode }) {
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  // The referral state follows the phone number typed in this form, not the one on the screen
  // behind it.
  const referral = useReferralSignIn(phone);
  const { slider } = smsCode;
  // Hide the dialog while the user scans a referral code. Otherwise it would cover the scanner's screen.
  const isScreenVisible = useIsScreenVisible();

  // Both checks end in an alert and return before a code is requested. The phone number comes
  // first, so a user who has neither a full number nor the agreement sees only the message about
  // the number.
  const handleWxBindSendCode = () => {
    if (!hasPhoneNumberLength(phone)) return presentAlert('提示', '请输入正确的手机号');
    if (!agreed) return presentAlert('提示', AGREEMENT_REQUIRED_TEXT);
    dismissKeyboard();
    smsCode.requestCode(() => apiService.sendVerificationCode({ phone, type: 'bind_phone' }));
  };

  const handleWxBindSubmit = () => {
    // Only empty fields are stopped here; the length of the code is not checked.
    if (!phone || !code) return presentAlert('提示', '请输入手机号和验证码');
    // `signInWithReferral` supplies `recommender_uuid` to the request. The ticket in the request
    // ties the phone number to the WeChat or Apple sign-in that has just succeeded.
    void signIn('bind', (origin) =>
      referral.signInWithReferral(origin, async (recommender_uuid) =>
        apiService.wechatBindPhone({
          bindTicket: ticket.ticket,
          phone,
          code,
          countryCode: '86',
          recommender_uuid,
          deviceInfo: await getDeviceInfo(),
        }),
      ),
    );
  };

  // The slider takes the place of the form instead of opening a second dialog above it.
  // `BindPhoneForm` itself stays mounted, so the phone number and code typed so far are still
  // there afterwards. This return must stay below the hooks, which React needs to run in the same
  // order on each render.
  if (slider.visible) {
    return (
      <Dialog visible={isScreenVisible} title={SLIDE_VERIFY_TITLE} onClose={slider.onClose}>
        <SlideVerifyContent onVerifySuccess={slider.onVerifySuccess} />
      </Dialog>
    );
  }
  return (
    <Dialog visible={isScreenVisible} title="绑定手机号" onClose={onClose}>
      <AppText color="textSoft">{HINTS[ticket.app]}</AppText>
      <PhoneField placeholder="手机号" value={phone} onChangeText={setPhone} />
      <View>
        <VerificationCodeField
          placeholder="短信验证码"
          value={code}
          onChangeText={setCode}
          secondsLeft={smsCode.secondsLeft}
          sendDisabled={busy || smsCode.sending}
          onSend={handleWxBindSendCode}
        />
        <ReferralField referral={referral} />
      </View>
      <Button label="完成绑定并登录" busy={busy} onPress={handleWxBindSubmit} />
    </Dialog>
  );
}
