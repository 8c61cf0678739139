import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { useRoomAboveTitle } from '../../components/lists/Sections';
import { space } from '../../components/tokens';

/** Under sums while the platform has more than the phone has loaded. */
export const PARTLY = '以上仅统计已加载的记录';

/** Over the rows of a list that has filters and sums above it. */
export const ListHead = ({ title, count }: { title: string; count: string }) => (
  <View style={[styles.line, { marginTop: useRoomAboveTitle() }]}>
    <AppText kind="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText kind="small" color="textSoft">
      {count}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
});
