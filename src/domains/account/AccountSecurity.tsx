import { useEffect, useState } from 'react';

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
import { ActionWord } from './security/ActionWord';
import { ChangePasswordSheet } from './security/ChangePasswordSheet';
import { EmailSheet } from './security/EmailSheet';
import { LinkRow } from './security/LinkRow';
import type { LinkedApp } from './security/links';
import { PaymentPasswordSheet } from './security/PaymentPasswordSheet';
import { PhoneSheet } from './security/PhoneSheet';
import { SecurityLevelCard } from './security/SecurityLevelCard';
import { UnlinkSheet } from './security/UnlinkSheet';
import { useSecurityStatus } from './security/useSecurityStatus';

/** Of the card with the level, so that nothing moves when it comes. */
const LEVEL_HEIGHT = 135;

/** After the screen has slid in, or out of a dialog's way. */
const PAUSE_MS = 300;

type OpenSheet = 'password' | 'paymentPassword' | 'phone' | 'email' | 'unlink';

interface Props {
  /** Whether it also leads to where the account is signed in. */
  withDevices?: boolean;
}

/** How well the account is kept, and every step that changes what keeps it. */
export function AccountSecurity({ withDevices = true }: Props) {
  const navigation = useAppNavigation();
  const params = useParams('AccountSecurity');
  const { userKey } = useAuth();
  const status = useSecurityStatus();
  const [sheet, setSheet] = useState<OpenSheet>();
  const [unlinking, setUnlinking] = useState<LinkedApp>('wechat');
  const close = () => setSheet(undefined);
  /** A blank keeps the line of what is on its way. */
  const missing = (word: string) => (status.isKnown ? word : status.failure ? undefined : '\u00a0');
  const header = <ScreenHeader title="账户安全" />;

  const askedForPaymentPassword = params.openPaymentPasswordModal === true;
  useEffect(() => {
    if (!askedForPaymentPassword) return;
    // Only once: whoever comes back to this screen later has seen the sheet.
    navigation.setParams({ openPaymentPasswordModal: undefined });
    setTimeout(() => setSheet('paymentPassword'), PAUSE_MS);
  }, [askedForPaymentPassword, navigation]);

  const linkRow = (app: LinkedApp) => (
    <LinkRow
      app={app}
      status={status}
      onUnlink={() => {
        setUnlinking(app);
        setSheet('unlink');
      }}
    />
  );

  if (status.signedOut) {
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
          !status.failure && <BlocksSkeleton heights={[LEVEL_HEIGHT]} />
        )}
        {status.failure && <ErrorCard message={status.failure} onRetry={() => void status.reload()} />}
        <Section title="密码设置">
          <ListRow icon="lock" label="修改密码" onPress={() => setSheet('password')} />
          <ListRow
            icon="xzhifumima"
            label="支付密码"
            note={status.hasPaymentPassword ? '已设置' : missing('未设置')}
            onPress={() => setSheet('paymentPassword')}
          />
        </Section>
        <Section title="绑定设置">
          <ListRow
            icon="xshebeizhuangtai"
            label="手机号"
            note={status.phone ? maskPhone(status.phone) : missing('未绑定')}
            value={status.phone && <ActionWord word="更新手机" />}
            onPress={() => setSheet('phone')}
          />
          <ListRow
            icon="xyouxiang"
            label="邮箱"
            note={status.hasEmail && status.email ? maskEmail(status.email) : missing('未绑定')}
            value={status.isKnown && <ActionWord word={status.hasEmail ? '更换' : '绑定'} />}
            disabled={!status.isKnown}
            onPress={() => setSheet('email')}
          />
          {linkRow('wechat')}
          {offersAppleSignIn && linkRow('apple')}
        </Section>
        {withDevices && (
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

      {/* What was typed outlives a touch beside the sheet, but not whoever typed it. */}
      <ChangePasswordSheet
        key={`password ${userKey}`}
        visible={sheet === 'password'}
        onChanged={() => status.update({ hasPassword: true })}
        onClose={close}
      />
      <PaymentPasswordSheet
        key={`payment password ${userKey}`}
        visible={sheet === 'paymentPassword'}
        isSet={status.hasPaymentPassword === true}
        onChanged={() => status.update({ hasPaymentPassword: true })}
        onUnknown={() => void status.reload()}
        onDone={() => {
          close();
          if (params.fromWithdraw) setTimeout(() => navigation.goBack(), PAUSE_MS);
        }}
        onClose={close}
      />
      <PhoneSheet visible={sheet === 'phone'} status={status} onClose={close} />
      <EmailSheet visible={sheet === 'email'} status={status} onClose={close} />
      <UnlinkSheet visible={sheet === 'unlink'} app={unlinking} status={status} onClose={close} />
    </Screen>
  );
}

const ADVICE = [
  '定期修改密码，建议使用强密码',
  '不要将密码告诉他人或在不安全的环境下输入',
  '如发现账号异常，请及时修改密码并联系客服',
];
