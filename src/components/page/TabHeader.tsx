import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../base/AppText';
import { SampleTag } from '../controls/Badge';
import { HEADER_HEIGHT, space } from '../tokens';
import type { ScreenHeaderProps } from './ScreenHeader';

/** Header of a main tab, which has a title but no back button. */
export function TabHeader({ title, sample, right }: Pick<ScreenHeaderProps, 'sample' | 'right'> & { title: string }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top }]}>
      <View style={styles.line}>
        <View style={styles.side} />
        <AppText kind="title" numberOfLines={1} accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
        <View style={styles.side}>{sample && <SampleTag />}</View>
      </View>
      {right && <View style={styles.right}>{right}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  // Both sides have the same width, which keeps the title in the centre.
  side: { flexBasis: 0, flexGrow: 1 },
  title: { flexShrink: 1, lineHeight: HEADER_HEIGHT },
  right: { position: 'absolute', right: space.s, bottom: 2 },
});
