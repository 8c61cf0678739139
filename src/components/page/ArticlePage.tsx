/*
 * Lays out one article as a scrolling page: the kind of page stands in the header, and the
 * article's own category, title and HTML body follow below. These three are optional and pass
 * through `readText` before they are shown.
 */
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { RouteName } from '../../services/navigation/routes';
import { AppText } from '../base/AppText';
import { Tag } from '../controls/Badge';
import { RichText } from '../richText/RichText';
import { space } from '../tokens';
import { Screen } from './Screen';
import { ScreenHeader } from './ScreenHeader';

interface Props {
  /** What sort of page it is. */
  name: string;
  /** Where "back" leads when nothing lies under the page. */
  fallbackRoute: RouteName;
  /**
   * The tag is left out if this reads as an empty string.
   */
  category?: string;
  title?: string;
  /** HTML */
  content?: string;
}

/** One article of an `ArticleBrowser`. */
export function ArticlePage({ name, fallbackRoute, category, title, content }: Props) {
  // `RichText` needs its width as a number, so the margins on both sides are subtracted: with a
  // margin of 16, a screen of 390 leaves 358. The same `space.l` must be passed as `margin`.
  const { width } = useScreenSize();
  return (
    <Screen ground="card" header={<ScreenHeader clear title={name} fallbackRoute={fallbackRoute} />}>
      <View style={styles.head}>
        {readText(category) !== '' && <Tag tone="accent" label={readText(category)} />}
        <AppText kind="display" accessibilityRole="header">
          {readText(title)}
        </AppText>
      </View>
      <RichText html={readText(content)} width={width - 2 * space.l} textSize={15} margin={space.l} />
    </Screen>
  );
}

const styles = StyleSheet.create({ head: { gap: space.s } });
