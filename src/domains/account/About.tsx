/*
 * Renders the page about the company: logo, name, version and motto at the top, then the story,
 * contact details, service hours, agreements and a footer. `AboutPage` takes its texts, routes and
 * platform as props, while the service hours and section titles are fixed in it. `About` fills
 * these props for the 'life' platform. The page holds no state of its own: `ContactUsSection`
 * loads the contact details, so the rest of the page doesn't wait for them.
 */
import { StyleSheet, View } from 'react-native';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { Logo } from '../../components/base/Logo';
import { TextLink } from '../../components/controls/TextLink';
import { DetailRow } from '../../components/lists/DetailRow';
import { ListRow, Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { APP_FILING_NUMBER, FILING_SYSTEM_URL } from '../../config/settings';
import { getAppVersionText } from '../../platform/device/appVersion';
import { openLink } from '../../platform/otherApps/links';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { ContactUsSection } from './ContactUsSection';

interface Props {
  title: string;
  name: string;
  /**
   * Comes without a label, because the page itself puts 版本 in front of it.
   */
  version: string;
  motto: string;
  /**
   * One entry per paragraph. The text of a paragraph is also its React key, so no two entries may
   * be the same.
   */
  story: string[];
  /**
   * Goes only to `ContactUsSection`, where it selects whose contact details are requested.
   */
  platform: HelpPlatform;
  /**
   * Routes of the user agreement and the privacy policy. The consumer side and the business side have different ones.
   */
  agreements: [agreement: RouteName, privacy: RouteName];
  year: number;
  closingLine: string;
}

export const About = () => (
  <AboutPage
    title="关于我们"
    name="Lumora"
    version={getAppVersionText()}
    motto="便捷的本地生活服务平台"
    story={STORY}
    platform="life"
    agreements={['UserAgreement', 'PrivacyPolicy']}
    year={YEAR}
    closingLine="让本地生活更简单"
  />
);

/**
 * Evaluated once when the module loads, not on each render. `About` may refer to this constant and
 * to `STORY` although both stand below it, because it reads them only when it renders.
 */
const YEAR = new Date().getFullYear();

const STORY = [
  'Lumora致力于为用户提供便捷、优质的本地生活服务。我们整合本地优质商家资源，为用户提供美食、购物、生活服务等一站式解决方案。',
  '通过技术创新和服务优化，我们不断提升用户体验，让本地生活更简单、更美好。',
];

/**
 * Shows information about the company, its contact details and the app's version. The consumer side and the business
 * side both use this page.
 */
export function AboutPage({ title, name, version, motto, story, platform, agreements, year, closingLine }: Props) {
  const navigation = useAppNavigation();
  // The order matters: the first route opens from 用户协议, the second from 隐私政策. Both have the type
  // `RouteName`, so the compiler wouldn't notice if a caller swapped them.
  const [agreement, privacy] = agreements;
  return (
    <Screen
      header={
        <>
          <View style={styles.light}>
            <Gradient name="profile" style={StyleSheet.absoluteFill} />
            <CornerDecoration size={300} opacity={0.35} overflow={{ right: 90, top: 40 }} />
          </View>
          <ScreenHeader transparent title={title} />
        </>
      }
    >
      <View style={styles.product}>
        <Logo size={96} />
        <AppText kind="display" center style={styles.name}>
          {name}
        </AppText>
        <AppText kind="small" color="textSoft">
          版本 {version}
        </AppText>
        <AppText center style={styles.motto}>
          {motto}
        </AppText>
      </View>
      <SpacedSections>
        <Section title="公司简介">
          <View style={styles.story}>
            {story.map((paragraph) => (
              <AppText key={paragraph}>{paragraph}</AppText>
            ))}
          </View>
        </Section>
        <ContactUsSection platform={platform} />
        <Section title="服务时间">
          <DetailRow label="客服服务" value="7×24小时在线" />
          <DetailRow label="电话服务" value="09:00 - 21:00" />
        </Section>
        <Section>
          <ListRow label="用户协议" onPress={() => navigation.navigate(agreement)} />
          <ListRow label="隐私政策" onPress={() => navigation.navigate(privacy)} />
        </Section>
        <View style={styles.foot}>
          <AppText kind="small" color="textFaint">
            © {year} {name} 版权所有
          </AppText>
          <AppText kind="small" color="textFaint">
            {closingLine}
          </AppText>
          {APP_FILING_NUMBER !== '' && (
            <TextLink label={`App备案号：${APP_FILING_NUMBER}`} onPress={() => void openLink(FILING_SYSTEM_URL)} />
          )}
        </View>
      </SpacedSections>
    </Screen>
  );
}

/**
 * `light` is positioned absolutely, so it lies behind the title without taking up room in the
 * layout. Its `overflow: 'hidden'` cuts off whatever part of the corner decoration reaches beyond
 * the 320 points of height.
 */
const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 320, overflow: 'hidden' },
  product: { alignItems: 'center', paddingTop: space.m, paddingBottom: space.l },
  name: { marginTop: space.l },
  motto: { marginTop: space.s },
  story: { gap: space.m, padding: space.l },
  foot: { alignItems: 'center', gap: space.xs },
});
