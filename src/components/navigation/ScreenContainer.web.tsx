import { StyleSheet, View, type ViewStyle } from 'react-native';

import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { colors } from '../tokens';

interface Props {
  children: React.ReactNode;
}

// Declare every screen as transparent. Otherwise, React Navigation removes the screens below the current one from the
// page in browsers, and their lists lose their rows and their scroll position.
export const stackOptions = { presentation: 'transparentModal' } as const;
export const bottomTabsOptions = { detachInactiveScreens: false };

/**
 * Wraps each screen. A screen below the current one is hidden, but keeps its layout and scroll position, and costs no
 * rendering time.
 */
export function ScreenContainer({ children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  return <View style={[styles.scene, !isScreenVisible && styles.covered]}>{children}</View>;
}

const styles = StyleSheet.create({
  scene: { flex: 1, backgroundColor: colors.background },
  // `visibility` also keeps keyboard users out of a hidden screen.
  covered: { visibility: 'hidden', contentVisibility: 'hidden' } as ViewStyle,
});
