import { LinearGradient } from 'expo-linear-gradient';
import type { ViewProps } from 'react-native';

import { gradients } from './tokens';

/** A ground whose colour changes from top to bottom. */
export function Gradient({ name, ...props }: ViewProps & { name: keyof typeof gradients }) {
  return <LinearGradient colors={gradients[name]} {...props} />;
}
