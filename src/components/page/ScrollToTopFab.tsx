import { Pressable, StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, shadow, space } from '../tokens';

const TINTS = { neutral: colors.ink, accent: colors.accentText };

interface Props {
  visible: boolean;
  /** Distance from the bottom of the parent view. */
  bottom: number;
  right?: number;
  tint?: keyof typeof TINTS;
  /** Must scroll the list to its top. */
  onPress: () => void;
}

/** Floating button "顶部" (top) for a long list. Show it once the list has been scrolled. */
export function ScrollToTopFab({ visible, bottom, right = space.l, tint = 'neutral', onPress }: Props) {
  if (!visible) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="回到顶部"
      hitSlop={space.xs}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { bottom, right, backgroundColor: TINTS[tint] ?? TINTS.neutral },
        pressed && styles.pressed,
      ]}
    >
      <AppText kind="small" color="onAccent" style={styles.label}>
        顶部
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { position: 'absolute', paddingHorizontal: 14, paddingVertical: 10, borderRadius: 22, ...shadow.float },
  pressed: { opacity: 0.88 },
  label: { fontWeight: '700' },
});
