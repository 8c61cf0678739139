import { StyleSheet, View, type ViewStyle } from 'react-native';

import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { colors } from '../tokens';

interface Props {
  children: React.ReactNode;
}

// In a browser the toolkit takes covered screens out of the page, unless the one above could be seen through. Their
// lists would have no height then, drop their rows, and forget where people were.
export const stackOptions = { presentation: 'transparentModal' } as const;
export const tabSetOptions = { detachInactiveScreens: false };

/** Around each screen: a covered one keeps its shape and whatever was scrolled in it, and costs nothing meanwhile. */
export function Scene({ children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  return <View style={[styles.scene, !isScreenVisible && styles.covered]}>{children}</View>;
}

const styles = StyleSheet.create({
  scene: { flex: 1, backgroundColor: colors.background },
  // Hidden things can't be reached by keyboard either.
  covered: { visibility: 'hidden', contentVisibility: 'hidden' } as ViewStyle,
});
