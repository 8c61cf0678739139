import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tag } from '../../components/controls/Badge';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { RichText } from '../../components/richText/RichText';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { RouteName } from '../../services/navigation/routes';

interface Props {
  /** Title of the page, such as 规则详情 (rule details). The article has its own title. */
  pageTitle: string;
  /** Where the back button leads if there is no previous screen. */
  fallbackRoute: RouteName;
  category?: string;
  title?: string;
  /** HTML of the article. */
  content?: string;
}

/** Shows one article that the user has opened in an `ArticleBrowser`. */
export function ArticlePage({ pageTitle, fallbackRoute, category, title, content }: Props) {
  const { width } = useScreenSize();
  return (
    <Screen background="card" header={<ScreenHeader transparent title={pageTitle} fallbackRoute={fallbackRoute} />}>
      <View style={styles.head}>
        {readText(category) !== '' && <Tag tone="accent" label={readText(category)} />}
        <AppText kind="display" accessibilityRole="header">
          {readText(title)}
        </AppText>
      </View>
      <RichText underlined html={readText(content)} width={width - 2 * space.l} rightMargin={space.l} />
    </Screen>
  );
}

const styles = StyleSheet.create({ head: { gap: space.s } });
