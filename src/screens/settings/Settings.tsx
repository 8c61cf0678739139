import { useNavigation } from '@react-navigation/native';

import { Button } from '../../components/Button';
import { Row, Section } from '../../components/Row';
import { Screen } from '../../components/Screen';
import { ScreenHeader } from '../../components/ScreenHeader';
import { showAlert } from '../../platform/alert';
import { NotificationSection } from './NotificationSection';
import { PrivacySection } from './PrivacySection';
import { useAppVersion } from './useAppVersion';
import { useSignOut } from './useSignOut';

export function Settings() {
  const navigation = useNavigation();
  const version = useAppVersion();
  const { signingOut, signOut } = useSignOut();

  const handleLogout = () =>
    showAlert('退出登录', '确定要退出登录吗？退出后需要重新登录才能使用相关功能。', [
      { text: '取消', style: 'cancel' },
      {
        text: '确定退出',
        style: 'destructive',
        onPress: () => void signOut({ title: '退出失败', message: '退出登录时发生错误，请稍后重试' }),
      },
    ]);

  return (
    <Screen header={<ScreenHeader title="设置" />}>
      <Section title="账户设置">
        <Row icon="xzhanghao" label="实名认证" onPress={() => navigation.navigate('RealNameAuth')} />
        <Row icon="xmima" label="账户安全" onPress={() => navigation.navigate('AccountSecurity')} />
        <Row icon="xshouhuodizhi" label="收货地址" onPress={() => navigation.navigate('Address')} />
      </Section>
      <PrivacySection />
      <NotificationSection />
      <Section title="其他">
        <Row icon="xbangzhuzhongxin" label="帮助中心" onPress={() => navigation.navigate('Help')} />
        <Row icon="xguanyu" label="关于我们" value={version || '-'} onPress={() => navigation.navigate('About')} />
      </Section>
      <Button
        kind="outline"
        label={signingOut ? '退出中...' : '退出登录'}
        busy={signingOut}
        onPress={handleLogout}
      />
    </Screen>
  );
}
