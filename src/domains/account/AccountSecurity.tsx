import { useEffect, useState } from 'react';

import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { BulletList } from '../../components/lists/BulletList';
import { ListRow, Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { ErrorCard, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { offersAppleSignIn } from '../../platform/otherApps/appleSignIn';
import { maskEmail } from '../../services/formats/contactFormats';
import { maskPhone } from '../../services/formats/maskPhone';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { ActionLabel } from './security/ActionLabel';
import { ChangeEmailSheet } from './security/ChangeEmailSheet';
import { ChangePasswordSheet } from './security/ChangePasswordSheet';
import { ChangePhoneSheet } from './security/ChangePhoneSheet';
import type { LinkedApp } from './security/linkedApps';
import { SecurityLevelCard } from './security/SecurityLevelCard';
import { SetPaymentPasswordSheet } from './security/SetPaymentPasswordSheet';
import { SignInAppRow } from './security/SignInAppRow';
import { UnlinkSignInAppSheet } from './security/UnlinkSignInAppSheet';
import { useSecurityStatus } from './security/useSecurityStatus';

/** The height of `SecurityLevelCard`. Its skeleton has the same height, so that the layout doesn't shift. */
const LEVEL_CARD_HEIGHT = 135;

/** How long to wait for the animation of a screen or bottom sheet to end, before the next one opens or closes. */
const TRANSITION_MS = 300;

type OpenSheet = 'password' | 'paymentPassword' | 'phone' | 'email' | 'unlink';

interface Props {
  /** Whether to show links to the devices and the history of sign-ins. */
  showsDevices?: boolean;
}

/** Shows how secure the user's account is. Here, the user changes passwords, phone, e-mail address and linked apps. */
export function AccountSecurity({ showsDevices = true }: Props) {
  const navigation = useAppNavigation();
  const params = useParams('AccountSecurity');
  const { userKey } = useAuth();
  const status = useSecurityStatus();
  const [sheet, setSheet] = useState<OpenSheet>();
  const [appToUnlink, setAppToUnlink] = useState<LinkedApp>('wechat');
  const close = () => {
    setSheet(undefined);
    // The server may have made a change although its response was lost.
    void waitUntilChangeVisible().then(status.reload);
  };
  /**
   * Returns the note for a value that isn't set. While loading, the note is a non-breaking space, which keeps the
   * height of the row.
   */
  const getMissingNote = (text: string) => (status.isKnown ? text : status.failure ? undefined : '\u00a0');
  const header = <ScreenHeader title="账户安全" />;

  const opensPaymentPassword = params.openPaymentPasswordModal === true;
  useEffect(() => {
    if (!opensPaymentPassword) return;
    // Remove the parameter. Otherwise, the bottom sheet would open again each time the user returns to this screen.
    navigation.setParams({ openPaymentPasswordModal: undefined });
    setTimeout(() => setSheet('paymentPassword'), TRANSITION_MS);
  }, [opensPaymentPassword, navigation]);

  const linkRow = (app: LinkedApp) => (
    <SignInAppRow
      app={app}
      status={status}
      onUnlink={() => {
        setAppToUnlink(app);
        setSheet('unlink');
      }}
    />
  );

  if (status.isSignedOut) {
    return (
      <Screen header={header}>
        <SignedOutState />
      </Screen>
    );
  }
  return (
    <Screen header={header}>
      <SpacedSections>
        {status.isKnown ? (
          <SecurityLevelCard status={status} />
        ) : (
          !status.failure && <BlocksSkeleton heights={[LEVEL_CARD_HEIGHT]} />
        )}
        {status.failure && <ErrorCard message={status.failure} onRetry={() => void status.reload()} />}
        <Section title="密码设置">
          <ListRow icon="lock" label="修改密码" onPress={() => setSheet('password')} />
          <ListRow
            icon="xzhifumima"
            label="支付密码"
            note={status.hasPaymentPassword ? '已设置' : getMissingNote('未设置')}
            onPress={() => setSheet('paymentPassword')}
          />
        </Section>
        <Section title="绑定设置">
          <ListRow
            icon="xshebeizhuangtai"
            label="手机号"
            note={status.phone ? maskPhone(status.phone) : getMissingNote('未绑定')}
            value={status.phone && <ActionLabel label="更新手机" />}
            onPress={() => setSheet('phone')}
          />
          <ListRow
            icon="xyouxiang"
            label="邮箱"
            note={status.hasEmail && status.email ? maskEmail(status.email) : getMissingNote('未绑定')}
            value={status.isKnown && <ActionLabel label={status.hasEmail ? '更换' : '绑定'} />}
            disabled={!status.isKnown}
            onPress={() => setSheet('email')}
          />
          {linkRow('wechat')}
          {offersAppleSignIn && linkRow('apple')}
        </Section>
        {showsDevices && (
          <Section title="安全功能">
            <ListRow
              icon="devices"
              label="登录设备管理"
              note="查看和管理登录设备"
              onPress={() => navigation.navigate('DeviceManagement')}
            />
            <ListRow
              icon="past"
              label="登录记录"
              note="查看最近登录记录"
              onPress={() => navigation.navigate('LoginHistory')}
            />
          </Section>
        )}
        <BulletList title="安全提示" lines={ADVICE} />
      </SpacedSections>

      {/* Typed passwords stay when the sheet is closed. The `key` removes them when another user signs in. */}
      <ChangePasswordSheet
        key={`password ${userKey}`}
        visible={sheet === 'password'}
        onChanged={() => status.update({ hasPassword: true })}
        onClose={close}
      />
      <SetPaymentPasswordSheet
        key={`payment password ${userKey}`}
        visible={sheet === 'paymentPassword'}
        isAlreadySet={status.hasPaymentPassword === true}
        onChanged={() => status.update({ hasPaymentPassword: true })}
        onOutcomeUnknown={() => void status.reload()}
        onDone={() => {
          close();
          if (params.fromWithdraw) setTimeout(() => navigation.goBack(), TRANSITION_MS);
        }}
        onClose={close}
      />
      <ChangePhoneSheet visible={sheet === 'phone'} status={status} onClose={close} />
      <ChangeEmailSheet visible={sheet === 'email'} status={status} onClose={close} />
      <UnlinkSignInAppSheet visible={sheet === 'unlink'} app={appToUnlink} status={status} onClose={close} />
    </Screen>
  );
}

const ADVICE = [
  '定期修改密码，建议使用强密码',
  '不要将密码告诉他人或在不安全的环境下输入',
  '如发现账号异常，请及时修改密码并联系客服',
];
