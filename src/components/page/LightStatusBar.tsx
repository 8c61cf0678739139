import { StatusBar } from 'react-native';

import { useInFront } from '../../services/navigation/useInFront';

/** White clock and battery over a coloured head or a picture, for as long as its screen is in front. */
export const LightStatusBar = () => useInFront() && <StatusBar barStyle="light-content" />;
