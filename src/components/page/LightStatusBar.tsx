import { StatusBar } from 'react-native';

import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** White clock and battery over a coloured head or a picture, for as long as its screen is in front. */
export const LightStatusBar = () => useIsScreenVisible() && <StatusBar barStyle="light-content" />;
