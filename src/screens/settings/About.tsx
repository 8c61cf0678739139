import { StyleSheet, View } from 'react-native';

import type { HelpPlatform } from '../../api/help/helpCentre';
import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { Row, Section } from '../../components/lists/Row';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { ContactSection } from './ContactSection';
import { useAppVersion } from './useAppVersion';

interface Props {
  title: string;
  name: string;
  version: string;
  motto: string;
  /**
   * One string per paragraph. The text also serves as the React key, so no two paragraphs may be
   * identical.
   */
  story: string[];
  /**
   * Used only to tell `ContactSection` which platform's contact details are wanted.
   */
  platform: HelpPlatform;
  /** Where the user agreement and the privacy policy of this side are read. */
  agreements: [agreement: RouteName, privacy: RouteName];
  year: number;
  farewell: string;
}

export function About() {
  // While this is empty, the page shows a dash in place of the number.
  const version = useAppVersion();
  return (
    <AboutPage
      title="关于我们"
      name="Lumora"
      version={version || '-'}
      motto="便捷的本地生活服务平台"
      story={STORY}
      platform="life"
      agreements={['UserAgreement', 'PrivacyPolicy']}
      year={YEAR}
      farewell="让本地生活更简单"
    />
  );
}

/**
 * Computed once when the module loads, not on each render. `About` may refer to this constant and
 * to `STORY` although they are declared below it, because its body runs only when it is rendered,
 * after the whole module has been evaluated.
 */
const YEAR = new Date().getFullYear();

const STORY = [
  'Lumora致力于为用户提供便捷、优质的本地生活服务。我们整合本地优质商家资源，为用户提供美食、购物、生活服务等一站式解决方案。',
  '通过技术创新和服务优化，我们不断提升用户体验，让本地生活更简单、更美好。',
];

/** Who stands behind one side of the app, and how to reach them. */
export function AboutPage({ title, name, version, motto, story, platform, agreements, year, farewell }: Props) {
  const navigation = useAppNavigation();
  // The order matters: both elements are plain route names, so the type checker wouldn't notice if
  // a caller swapped them, and each link would open the other document.
  const [agreement, privacy] = agreements;
  // The service hours and section titles are fixed here, and so are the same for every caller,
  // unlike the name, motto and story.
  return (
    <Screen header={<ScreenHeader title={title} />}>
      <View style={styles.product}>
        <View style={styles.tile}>
          <Icon name="xguanyu" size={44} color="accent" />
        </View>
        <AppText kind="heading">{name}</AppText>
        <AppText kind="small" color="textSoft">
          版本 {version}
        </AppText>
        <AppText color="textSoft">{motto}</AppText>
      </View>
      <Section title="公司简介">
        <View style={styles.story}>
          {story.map((paragraph) => (
            <AppText key={paragraph}>{paragraph}</AppText>
          ))}
        </View>
      </Section>
      <ContactSection platform={platform} />
      <Section title="服务时间">
        <Row label="客服服务" value="7×24小时在线" />
        <Row label="电话服务" value="09:00 - 21:00" />
      </Section>
      <Section>
        <Row label="用户协议" onPress={() => navigation.navigate(agreement)} />
        <Row label="隐私政策" onPress={() => navigation.navigate(privacy)} />
      </Section>
      <View style={styles.foot}>
        <AppText kind="caption" color="textFaint">
          © {year} {name} 版权所有
        </AppText>
        <AppText kind="caption" color="textFaint">
          {farewell}
        </AppText>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  product: { alignItems: 'center', gap: space.xs, paddingVertical: space.l },
  tile: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.s,
    borderRadius: radius.xl,
    backgroundColor: colors.accentSoft,
  },
  story: { gap: space.m, padding: space.l },
  foot: { alignItems: 'center', gap: space.xs, paddingTop: space.s },
});
