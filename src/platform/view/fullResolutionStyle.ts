import type { ViewStyle } from 'react-native';

/**
 * For the view around an image that the user has enlarged. The view looks as large as its parent, but has three times
 * the width and height in points. Phones draw an image only as sharply as its view is large.
 */
export const fullResolutionStyle: ViewStyle = { position: 'absolute', inset: '-100%', transform: [{ scale: 1 / 3 }] };
