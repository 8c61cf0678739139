import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../base/AppText';
import { space } from '../tokens';

/** The title of a tab, which has nowhere to go back to. */
export function TabHeader({ title, right }: { title: string; right?: React.ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top }]}>
      <AppText kind="title" center numberOfLines={1} accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      {right && <View style={styles.right}>{right}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: space.l },
  title: { lineHeight: 48 },
  right: { position: 'absolute', right: space.s, bottom: 2 },
});
