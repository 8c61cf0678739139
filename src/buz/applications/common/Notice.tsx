import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  title: string;
  lines: string[];
  /** What helps on: a link. */
  children?: React.ReactNode;
}

/** What people should know before they go on. */
export const Notice = ({ title, lines, children }: Props) => (
  <View style={styles.notice}>
    <AppText strong color="warning">
      {title}
    </AppText>
    {lines.map((line) => (
      <AppText key={line} kind="small" color="warning">
        {line}
      </AppText>
    ))}
    {children}
  </View>
);

const styles = StyleSheet.create({
  notice: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.warningSoft },
});
