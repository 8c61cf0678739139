/*
 * Lays out the home tab as a gradient with the top bar, and below it the scrolling
 * recommendations, which load their own data.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Gradient } from '../../components/base/Gradient';
import { LightStatusBar } from '../../components/page/LightStatusBar';
import { colors, space } from '../../components/tokens';
import { HomeTopBar } from './HomeTopBar';
import { Recommend } from './Recommend';
import { useLocateAtFirstStart } from './useLocateAtFirstStart';

/** First tab of the app: location, search, and shops nearby. */
export function Home() {
  useLocateAtFirstStart();
  // The inset is padding inside the gradient, so the gradient reaches behind the status bar while
  // the content starts below it.
  const { top } = useSafeAreaInsets();
  return (
    <Gradient name="shops" style={[styles.screen, { paddingTop: top + space.xs }]}>
      <LightStatusBar />
      <HomeTopBar />
      <View style={styles.page}>
        <Recommend />
      </View>
    </Gradient>
  );
}

/**
 * The page paints its own background over the gradient, which therefore stays visible only around
 * the top bar.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { flex: 1, backgroundColor: colors.homeBackground },
});
