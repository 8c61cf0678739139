import { LinearGradient } from 'expo-linear-gradient';
import type { ViewProps } from 'react-native';

import { gradients } from '../tokens';

type Props = ViewProps &
  (
    | { name: keyof typeof gradients; across?: boolean; colors?: undefined }
    /** Colours that came with the data; from corner to corner. */
    | { name?: undefined; across?: undefined; colors: string[] }
  );

const DIAGONAL = { start: { x: 0, y: 0 }, end: { x: 1, y: 1 } };

const ACROSS = { start: { x: 0, y: 0 }, end: { x: 1, y: 0 } };

/** A ground whose colour changes from top to bottom, or `across` from left to right. */
export function Gradient({ name, across, colors, ...props }: Props) {
  if (name) return <LinearGradient colors={gradients[name]} {...(across && ACROSS)} {...props} />;
  const [first = 'transparent', second = first, ...others] = colors ?? [];
  return <LinearGradient colors={[first, second, ...others]} {...DIAGONAL} {...props} />;
}
