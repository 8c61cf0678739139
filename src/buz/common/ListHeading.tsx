import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { useSectionTitleMargin } from '../../components/lists/SpacedSections';
import { space, type Color } from '../../components/tokens';

/** Returns the text before a number of rows: 已加载 (loaded) if the server has more rows, otherwise 共 (total). */
export const getCountPrefix = (isPartial: boolean) => (isPartial ? '已加载' : '共');

/** A note that a sum includes only the loaded rows. Show it below sums if the server has more rows. */
export const PartialSumNote = ({ color = 'textSoft' }: { color?: Color }) => (
  <AppText kind="small" color={color}>
    仅统计已加载的记录
  </AppText>
);

interface Props {
  title: string;
  /** Number of rows, or undefined while they are loading. */
  count: number | undefined;
  /** Whether the server has more rows than those that are counted. */
  isPartial?: boolean;
}

export const ListHeading = ({ title, count, isPartial = false }: Props) => (
  <View style={[styles.line, { marginTop: useSectionTitleMargin() }]}>
    <AppText kind="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText kind="small" color="textSoft">
      {count !== undefined && `${getCountPrefix(isPartial)} ${count} 条`}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
});
