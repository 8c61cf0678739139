import { StatusBar } from 'react-native';

import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/**
 * White clock and battery in the phone's status bar, for a dark header or image. Applies only while the screen is
 * visible.
 */
export const LightStatusBar = () => useIsScreenVisible() && <StatusBar barStyle="light-content" />;
