import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../base/AppText';
import { SampleTag } from '../controls/Badge';
import { HEADER_HEIGHT, space } from '../tokens';
import type { ScreenHeaderProps } from './ScreenHeader';

/** The title of a tab, which has nowhere to go back to. */
export function TabHeader({ title, sample, right }: Pick<ScreenHeaderProps, 'sample' | 'right'> & { title: string }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top }]}>
      <View style={styles.line}>
        <AppText kind="title" numberOfLines={1} accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
        {sample && <SampleTag />}
      </View>
      {right && <View style={styles.right}>{right}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: space.l },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  title: { flexShrink: 1, lineHeight: HEADER_HEIGHT },
  right: { position: 'absolute', right: space.s, bottom: 2 },
});
