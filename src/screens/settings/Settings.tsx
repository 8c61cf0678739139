import { useNavigation } from '@react-navigation/native';

import { Row, Section } from '../../components/Row';
import { Screen } from '../../components/Screen';
import { ScreenHeader } from '../../components/ScreenHeader';
import { LeavingButtons } from './LeavingButtons';
import { NotificationSection } from './NotificationSection';
import { PrivacySection } from './PrivacySection';
import { useAppVersion } from './useAppVersion';

export function Settings() {
  const navigation = useNavigation();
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
