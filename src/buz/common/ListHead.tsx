import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { useSectionTitleMargin } from '../../components/lists/SpacedSections';
import { space, type Color } from '../../components/tokens';

/** Before a number of rows: they are all that there are, or those of them that the phone has. */
export const countedAs = (isPart: boolean) => (isPart ? '已加载' : '共');

/** Right below the sum of rows that aren't all. */
export const PartlySummed = ({ color = 'textSoft' }: { color?: Color }) => (
  <AppText kind="small" color={color}>
    仅统计已加载的记录
  </AppText>
);

interface Props {
  title: string;
  /** Of the rows, once they are there. */
  count: number | undefined;
  /** There are others. */
  isPart?: boolean;
}

/** Over the rows of a list that has filters and sums above it. */
export const ListHead = ({ title, count, isPart = false }: Props) => (
  <View style={[styles.line, { marginTop: useSectionTitleMargin() }]}>
    <AppText kind="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText kind="small" color="textSoft">
      {count !== undefined && `${countedAs(isPart)} ${count} 条`}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
});
