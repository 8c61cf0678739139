/*
 * Layers two icons of equal size on a round accent-coloured background, and exposes them to screen
 * readers as one labelled image.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '../icons/Icon';
import { colors, radius } from '../tokens';

/** Lumora's logo: a map pin with a light in it. */
export function Logo({ size = 80 }: { size?: number }) {
  return (
    <View
      accessibilityRole="image"
      accessibilityLabel="Lumora"
      style={[styles.background, { width: size, height: size }]}
    >
      <Icon name="logoPin" size={size} color="onAccent" filled strokeWidth={0} />
      <View style={styles.light}>
        <Icon name="logoLight" size={size} color="accent" filled strokeWidth={0} />
      </View>
    </View>
  );
}

/**
 * Taken out of the layout, the second icon lies over the first; otherwise it would follow below
 * it.
 */
const styles = StyleSheet.create({
  background: { borderRadius: radius.full, backgroundColor: colors.accent },
  light: { position: 'absolute' },
});
