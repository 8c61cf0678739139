/*
 * Signs the user in by SMS code or by password, and offers WeChat and Apple as further ways. All
 * of them pass through the one `signIn` of `useSignIn`, so they share its `busy` state. If that
 * hook provides a ticket, the dialog for binding a phone opens until `clearTicket` removes it. The
 * referral code matters only for SMS sign-in here, and the phone number is shared by both modes.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Logo } from '../../components/base/Logo';
import { Button } from '../../components/controls/Button';
import { hasPhoneNumberLength, PhoneField } from '../../components/controls/PhoneField';
import { SlideVerifyDialog } from '../../components/controls/SlideVerifyDialog';
import { PasswordField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { CODE_LENGTH, VerificationCodeField } from '../../components/controls/VerificationCodeField';
import { colors, space } from '../../components/tokens';
import { SignInLayout } from '../../domains/account/SignInLayout';
import { useSmsCode } from '../../hooks/useSmsCode';
import { presentAlert } from '../../platform/alerts/alert';
import { getDeviceInfo } from '../../services/device/deviceIdentity';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';
import { clearPendingReferralCode } from '../../services/signIn/pendingReferralCode';
import { AgreementRow } from './AgreementRow';
import { BindPhoneDialog } from './BindPhoneDialog';
import { OtherSignInMethods } from './OtherSignInMethods';
import { ReferralField } from './ReferralField';
import { useReferralSignIn } from './useReferralSignIn';
import { AGREEMENT_REQUIRED_TEXT, useSignIn } from './useSignIn';

const MIN_PASSWORD_LENGTH = 6;

export function Login() {
  const navigation = useAppNavigation();
  // Switching the mode swaps the field on screen but keeps `code` and `password`, so text typed
  // earlier is back when the user returns to that mode.
  const [loginMode, setLoginMode] = useState<'code' | 'password'>('code');
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  // Starts checked. Once it is unchecked, the sign-in button is disabled and `handleSendCode` only
  // shows an alert.
  const [agreed, setAgreed] = useState(true);
  const codeField = useRef<TextInputInstance>(null);

  const { busy, signIn, ticket, clearTicket } = useSignIn(agreed, phone);
  const referral = useReferralSignIn(phone);
  const smsCode = useSmsCode();
  const usesCode = loginMode === 'code';

  const { isLoggedIn } = useAuth();
  // Runs when the screen mounts and whenever the sign-in state changes, whichever method was used.
  // The pending referral code is kept until then, so an abandoned attempt doesn't lose it here.
  useEffect(() => {
    if (isLoggedIn) void clearPendingReferralCode();
  }, [isLoggedIn]);

  // The length of the phone number isn't checked here, because `sendDisabled` already blocks the
  // send button until the number is complete.
  const handleSendCode = () => {
    if (!agreed) return presentAlert('提示', AGREEMENT_REQUIRED_TEXT);
    smsCode.requestCode(async () => {
      const result = await apiService.sendVerificationCode({ phone, type: 'login' });
      // Focus moves only after a successful send. The ref is null if the user has switched to the
      // password in the meantime, since the code field is then unmounted.
      if (result.success) codeField.current?.focus();
      return result;
    });
  };

  // `signInWithReferral` wraps the request and hands it `recommender_uuid`, so the referral is
  // settled before `smsLogin` is called.
  const handleCodeLogin = () =>
    signIn(
      'code',
      (origin) =>
        referral.signInWithReferral(origin, async (recommender_uuid) =>
          apiService.smsLogin({ phone, code, countryCode: '86', recommender_uuid, deviceInfo: await getDeviceInfo() }),
        ),
      phone,
    );

  // Password sign-in skips the referral step and sends no `recommender_uuid`, which is why the
  // referral field is hidden in this mode.
  const handlePasswordLogin = () =>
    signIn(
      'password',
      async () => apiService.passwordLogin({ phone, password, deviceInfo: await getDeviceInfo() }),
      phone,
    );

  const handleForgotPassword = () => {
    // Clear the password, because the user is about to replace it.
    setPassword('');
    // The phone number goes along, so the user needn't type it again for the reset.
    navigation.navigate('ForgotPassword', { phone });
  };

  // In code mode the code must have its full length, and a new user must also enter a referral
  // code. For a new user, a referral code of two spaces is trimmed to nothing and blocks the
  // button. In password mode, 5 characters are too few and 6 are enough.
  const isFilledIn = usesCode
    ? code.length === CODE_LENGTH && !(referral.isNewUser && !referral.code.trim())
    : password.length >= MIN_PASSWORD_LENGTH;
  const canSubmit = hasPhoneNumberLength(phone) && isFilledIn && agreed;
  // The fields call this from the keyboard too, where the disabled button can't hold anything
  // back, so `canSubmit` has to be checked here again.
  const submit = () => void (canSubmit && (usesCode ? handleCodeLogin() : handlePasswordLogin()));

  return (
    <SignInLayout>
      <View style={styles.welcome}>
        <Logo />
        <View>
          <AppText kind="display" accessibilityRole="header">
            欢迎登录
          </AppText>
          <AppText color="textSoft">登录后享受更多服务</AppText>
        </View>
      </View>

      <View>
        <PhoneField value={phone} onChangeText={setPhone} {...(!usesCode && USERNAME_AUTOFILL)} />
        <View style={styles.codeOrPassword}>
          {usesCode ? (
            <VerificationCodeField
              ref={codeField}
              placeholder="请输入验证码"
              value={code}
              onChangeText={setCode}
              sendLabel="发送验证码"
              secondsUnit="秒"
              secondsLeft={smsCode.secondsLeft}
              sendDisabled={!hasPhoneNumberLength(phone) || smsCode.sending}
              onSend={handleSendCode}
              onSubmitEditing={submit}
            />
          ) : (
            <PasswordField
              placeholder="请输入密码"
              value={password}
              onChangeText={setPassword}
              onSubmitEditing={submit}
            />
          )}
        </View>
        <ReferralField referral={referral} hidden={!usesCode} />
        <View style={styles.actions}>
          {!usesCode && (
            <>
              <TextLink label="忘记密码？" color="textSoft" onPress={handleForgotPassword} />
              <View style={styles.divider} />
            </>
          )}
          <TextLink
            label={usesCode ? '使用账号密码登录' : '使用验证码登录'}
            onPress={() => setLoginMode(usesCode ? 'password' : 'code')}
          />
        </View>
        <Button label={busy ? '登录中...' : '登录'} busy={busy} disabled={!canSubmit} onPress={submit} />
      </View>

      <OtherSignInMethods signIn={signIn} disabled={busy} />
      <AgreementRow agreed={agreed} onChange={setAgreed} />

      <SlideVerifyDialog {...smsCode.slider} />
      <BindPhoneDialog ticket={ticket} agreed={agreed} busy={busy} signIn={signIn} onClose={clearTicket} />
    </SignInLayout>
  );
}

/** Lets the phone's password manager fill in the phone number together with its saved password. */
const USERNAME_AUTOFILL = { autoComplete: 'username', textContentType: 'username' } as const;

const styles = StyleSheet.create({
  welcome: { gap: space.l },
  codeOrPassword: { paddingTop: space.m },
  actions: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.m,
    paddingVertical: space.xs,
  },
  divider: { width: 1, height: 12, backgroundColor: colors.line },
});
