/*
 * Gathers the account's protection on one screen: its level, the passwords, the linked phone, mail
 * and WeChat, and optionally the pages for devices and logins. `useSecurityStatus` supplies what
 * the rows show, and the two password sheets report a change back through its `update`. One
 * `sheet` state decides which sheet is visible. Route parameters can open the payment password
 * sheet on arrival, or send the user back once that sheet is done.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Row, Section } from '../../components/lists/Row';
import { FailedCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { maskPhone } from '../../services/maskPhone';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { ChangePasswordSheet } from './security/ChangePasswordSheet';
import { PaymentPasswordSheet } from './security/PaymentPasswordSheet';
import { SecurityLevelCard } from './security/SecurityLevelCard';
import { useAccountCode } from './security/useAccountCode';
import { useSecurityStatus } from './security/useSecurityStatus';

/** After the screen has slid in, or out of a dialog's way. */
const PAUSE_MS = 300;

/**
 * Held in a single state, so at most one sheet is open; undefined means that both are closed.
 */
type OpenSheet = 'password' | 'paymentPassword';

interface Props {
  /** Whether it also leads to where the account is signed in. */
  withDevices?: boolean;
}

/** How well the account is kept, and every step that changes what keeps it. */
export function AccountSecurity({ withDevices = true }: Props) {
  const navigation = useAppNavigation();
  const params = useParams('AccountSecurity');
  const status = useSecurityStatus();
  const accountCode = useAccountCode();
  const [sheet, setSheet] = useState<OpenSheet>();
  const close = () => setSheet(undefined);
  // Until the status is known, a row gets no note instead of claiming that something isn't set.
  // For example, `missing('未设置')` is undefined while loading and 未设置 once `isKnown` is true.
  const missing = (word: string) => (status.isKnown ? word : undefined);

  const askedForPaymentPassword = params.openPaymentPasswordModal === true;
  useEffect(() => {
    if (!askedForPaymentPassword) return;
    // Only once: whoever comes back to this screen later has seen the sheet.
    navigation.setParams({ openPaymentPasswordModal: undefined });
    // This timer must outlive the effect. Clearing the parameter above makes
    // `askedForPaymentPassword` false and reruns the effect, so a cleanup that cancelled the timer
    // would keep the sheet from opening.
    setTimeout(() => setSheet('paymentPassword'), PAUSE_MS);
  }, [askedForPaymentPassword, navigation]);

  return (
    <Screen header={<ScreenHeader title="账户安全" />}>
      {status.isKnown && <SecurityLevelCard level={status.securityLevel} />}
      {status.failure && <FailedCard message={status.failure} onRetry={status.retry} />}
      <Section title="密码设置">
        <Row icon="xmima" label="修改密码" onPress={() => setSheet('password')} />
        <Row
          icon="xzhifumima"
          label="支付密码"
          note={status.hasPaymentPassword ? '已设置' : missing('未设置')}
          onPress={() => setSheet('paymentPassword')}
        />
      </Section>
      <Section title="绑定设置">
        <Row icon="xzhanghao" label="手机号" note={status.phone ? maskPhone(status.phone) : '未绑定'} />
        <Row
          icon="xyouxiang"
          label="邮箱"
          note={status.hasEmail && status.email ? maskEmail(status.email) : missing('未绑定')}
        />
        <Row
          icon="xweixin"
          label="微信"
          note={status.hasWechatBound ? '已绑定（可用于快捷登录）' : missing('未绑定')}
        />
      </Section>
      {withDevices && (
        <Section title="安全功能">
          <Row
            icon="xshebeizhuangtai"
            label="登录设备管理"
            note="查看和管理登录设备"
            onPress={() => navigation.navigate('DeviceManagement')}
          />
          <Row
            icon="xbijijilu"
            label="登录记录"
            note="查看最近登录记录"
            onPress={() => navigation.navigate('LoginHistory')}
          />
        </Section>
      )}
      <Card style={styles.advice}>
        <AppText strong>安全提示</AppText>
        {ADVICE.map((line) => (
          <AppText key={line} kind="small" color="textSoft">
            {line}
          </AppText>
        ))}
      </Card>

      <ChangePasswordSheet
        visible={sheet === 'password'}
        accountCode={accountCode}
        onChanged={() => status.update({ hasPassword: true })}
        onClose={close}
      />
      <PaymentPasswordSheet
        visible={sheet === 'paymentPassword'}
        isSet={status.hasPaymentPassword === true}
        accountCode={accountCode}
        onChanged={() => status.update({ hasPaymentPassword: true })}
        onDone={() => {
          close();
          // With `fromWithdraw` set, finishing also leaves this screen, 300 ms after the sheet was
          // told to close, so that the two movements don't overlap. Closing the sheet without
          // finishing goes through `onClose` and stays here.
          if (params.fromWithdraw) setTimeout(() => navigation.goBack(), PAUSE_MS);
        }}
        onClose={close}
      />
    </Screen>
  );
}

/** li***n@host: the first two characters of the name and the last one, less of a short name. */
function maskEmail(email: string): string {
  const [name = '', domain] = email.trim().split('@');
  if (!domain) return email.trim();
  return name.length <= 2 ? `${name.charAt(0)}***@${domain}` : `${name.slice(0, 2)}***${name.slice(-1)}@${domain}`;
}

/**
 * Each line is also its own React key, so the texts must differ from one another.
 */
const ADVICE = [
  '定期修改密码，建议使用强密码',
  '不要将密码告诉他人或在不安全的环境下输入',
  '如发现账号异常，请及时修改密码并联系客服',
];

const styles = StyleSheet.create({ advice: { gap: space.xs } });
