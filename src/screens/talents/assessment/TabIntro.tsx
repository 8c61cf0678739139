/*
 * Shows a title above a softer explanatory text. The header role lets screen readers announce the
 * title as a heading.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { space } from '../../../components/tokens';

export const TabIntro = ({ title, text }: { title: string; text: string }) => (
  <View style={styles.head}>
    <AppText kind="title" accessibilityRole="header">
      {title}
    </AppText>
    <AppText kind="small" color="textSoft">
      {text}
    </AppText>
  </View>
);

const styles = StyleSheet.create({ head: { gap: space.xxs } });
