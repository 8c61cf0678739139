import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { colors, radius, space } from '../../../components/tokens';

/** What people should know before they go on. */
export const Notice = ({ title, lines }: { title: string; lines: string[] }) => (
  <View style={styles.notice}>
    <AppText strong color="warning">
      {title}
    </AppText>
    {lines.map((line) => (
      <AppText key={line} kind="small" color="warning">
        {line}
      </AppText>
    ))}
  </View>
);

const styles = StyleSheet.create({
  notice: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.warningSoft },
});
