import { StyleSheet, View } from 'react-native';

import { LightStatusBar } from './LightStatusBar';
import { ScreenHeader, type ScreenHeaderProps } from './ScreenHeader';

/** A header on a ground of its own, which shows without a line where the page ends. */
export const ColouredHeader = ({ ground, color = 'onAccent', ...props }: ScreenHeaderProps & { ground: string }) => (
  <View style={[styles.ground, { backgroundColor: ground }]}>
    {color === 'onAccent' && <LightStatusBar />}
    <ScreenHeader clear color={color} {...props} />
  </View>
);

const styles = StyleSheet.create({
  // It lies over that line.
  ground: { zIndex: 1, marginBottom: -1 },
});
