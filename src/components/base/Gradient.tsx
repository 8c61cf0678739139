import { LinearGradient } from 'expo-linear-gradient';
import type { ViewProps } from 'react-native';

import { gradients } from '../tokens';

type Props = ViewProps &
  (
    | { name: keyof typeof gradients; colors?: undefined }
    /** Colours that came with the data; from corner to corner. */
    | { name?: undefined; colors: string[] }
  );

const DIAGONAL = { start: { x: 0, y: 0 }, end: { x: 1, y: 1 } };

/** A ground whose colour changes from top to bottom. */
export function Gradient({ name, colors, ...props }: Props) {
  if (name) return <LinearGradient colors={gradients[name]} {...props} />;
  const [first = 'transparent', second = first, ...others] = colors ?? [];
  return <LinearGradient colors={[first, second, ...others]} {...DIAGONAL} {...props} />;
}
