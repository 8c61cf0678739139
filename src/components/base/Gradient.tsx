import { LinearGradient } from 'expo-linear-gradient';
import type { ViewProps } from 'react-native';

import { gradients } from '../tokens';

type Props = ViewProps &
  (
    | { name: keyof typeof gradients; horizontal?: boolean; colors?: undefined }
    /** Colours from the server, as a diagonal gradient. */
    | { name?: undefined; horizontal?: undefined; colors: string[] }
  );

const DIAGONAL = { start: { x: 0, y: 0 }, end: { x: 1, y: 1 } };

const HORIZONTAL = { start: { x: 0, y: 0 }, end: { x: 1, y: 0 } };

/** A background with a gradient from top to bottom, or from left to right if `horizontal`. */
export function Gradient({ name, horizontal, colors, ...props }: Props) {
  if (name) return <LinearGradient colors={gradients[name]} {...(horizontal && HORIZONTAL)} {...props} />;
  const [first = 'transparent', second = first, ...others] = colors ?? [];
  return <LinearGradient colors={[first, second, ...others]} {...DIAGONAL} {...props} />;
}
