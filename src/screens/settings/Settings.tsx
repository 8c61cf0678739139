import { Row, Section } from '../../components/lists/Row';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { LeavingButtons } from './LeavingButtons';
import { NotificationSection } from './NotificationSection';
import { PrivacySection } from './PrivacySection';
import { useAppVersion } from './useAppVersion';

export function Settings() {
  const navigation = useAppNavigation();
  const version = useAppVersion();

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
      <LeavingButtons />
    </Screen>
  );
}
