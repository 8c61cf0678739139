import { StyleSheet, View } from 'react-native';

import { LightStatusBar } from './LightStatusBar';
import { ScreenHeader, type ScreenHeaderProps } from './ScreenHeader';

export const ColouredHeader = ({
  background,
  color = 'onAccent',
  ...props
}: ScreenHeaderProps & { background: string }) => (
  <View style={[styles.background, { backgroundColor: background }]}>
    {color === 'onAccent' && <LightStatusBar />}
    <ScreenHeader transparent color={color} {...props} />
  </View>
);

const styles = StyleSheet.create({
  // Covers the divider that the content below draws when it is scrolled.
  background: { zIndex: 1, marginBottom: -1 },
});
