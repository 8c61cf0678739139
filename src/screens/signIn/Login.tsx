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
import { SignInScreen } from '../../domains/account/SignInScreen';
import { useSmsCode } from '../../hooks/useSmsCode';
import { presentAlert } from '../../platform/alerts/alert';
import { getDeviceInfo } from '../../services/device/deviceIdentity';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';
import { clearPendingReferralCode } from '../../services/signIn/pendingReferralCode';
import { AgreementRow } from './AgreementRow';
import { BindPhoneDialog } from './BindPhoneDialog';
import { OtherWaysIn } from './OtherWaysIn';
import { ReferralField } from './ReferralField';
import { useReferral } from './useReferral';
import { ASK_TO_AGREE, useSignIn } from './useSignIn';

const SHORTEST_PASSWORD = 6;

export function Login() {
  const navigation = useAppNavigation();
  const [loginMode, setLoginMode] = useState<'code' | 'password'>('code');
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [agreed, setAgreed] = useState(true);
  const codeField = useRef<TextInputInstance>(null);

  const { busy, signIn, ticket, dropTicket } = useSignIn(agreed, phone);
  const referral = useReferral(phone);
  const smsCode = useSmsCode();
  const byCode = loginMode === 'code';

  const { isLoggedIn } = useAuth();
  useEffect(() => {
    if (isLoggedIn) void clearPendingReferralCode();
  }, [isLoggedIn]);

  const handleSendCode = () => {
    if (!agreed) return presentAlert('提示', ASK_TO_AGREE);
    smsCode.requestCode(async () => {
      const result = await apiService.sendVerificationCode({ phone, type: 'login' });
      if (result.success) codeField.current?.focus();
      return result;
    });
  };

  const handleCodeLogin = () =>
    signIn(
      'code',
      (origin) =>
        referral.signInInvited(origin, async (recommender_uuid) =>
          apiService.smsLogin({ phone, code, countryCode: '86', recommender_uuid, deviceInfo: await getDeviceInfo() }),
        ),
      phone,
    );

  const handlePasswordLogin = () =>
    signIn(
      'password',
      async () => apiService.passwordLogin({ phone, password, deviceInfo: await getDeviceInfo() }),
      phone,
    );

  const handleForgotPassword = () => {
    // It is about to be replaced: whoever comes back must not sign in with the former one.
    setPassword('');
    navigation.navigate('ForgotPassword', { phone });
  };

  const filledIn = byCode
    ? code.length === CODE_LENGTH && !(referral.isNewUser && !referral.code.trim())
    : password.length >= SHORTEST_PASSWORD;
  const ready = hasPhoneNumberLength(phone) && filledIn && agreed;
  const submit = () => void (ready && (byCode ? handleCodeLogin() : handlePasswordLogin()));

  return (
    <SignInScreen>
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
        <PhoneField value={phone} onChangeText={setPhone} {...(!byCode && ACCOUNT_NAME)} />
        <View style={styles.secret}>
          {byCode ? (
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
        <ReferralField referral={referral} hidden={!byCode} />
        <View style={styles.actions}>
          {!byCode && (
            <>
              <TextLink label="忘记密码？" color="textSoft" onPress={handleForgotPassword} />
              <View style={styles.divider} />
            </>
          )}
          <TextLink
            label={byCode ? '使用账号密码登录' : '使用验证码登录'}
            onPress={() => setLoginMode(byCode ? 'password' : 'code')}
          />
        </View>
        <Button label={busy ? '登录中...' : '登录'} busy={busy} disabled={!ready} onPress={submit} />
      </View>

      <OtherWaysIn signIn={signIn} disabled={busy} />
      <AgreementRow agreed={agreed} onChange={setAgreed} />

      <SlideVerifyDialog {...smsCode.slider} />
      <BindPhoneDialog ticket={ticket} agreed={agreed} busy={busy} signIn={signIn} onClose={dropTicket} />
    </SignInScreen>
  );
}

/** Lets the phone fill in the number together with the password that it keeps for it. */
const ACCOUNT_NAME = { autoComplete: 'username', textContentType: 'username' } as const;

const styles = StyleSheet.create({
  welcome: { gap: space.l },
  secret: { paddingTop: space.m },
  actions: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.m,
    paddingVertical: space.xs,
  },
  divider: { width: 1, height: 12, backgroundColor: colors.line },
});
