import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  title: string;
  lines: string[];
  /** Shown below the text, such as a link. */
  children?: React.ReactNode;
}

/** A highlighted box with information that the user needs before the next step. */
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
