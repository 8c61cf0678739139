import type { ViewStyle } from 'react-native';

/**
 * Looks as large as what it lies in, and has three times the points each way: phones draw no more of a picture than its
 * place has. They go by the picture's own size, so this one is for what lies around it.
 */
export const sharpPlace: ViewStyle = { position: 'absolute', inset: '-100%', transform: [{ scale: 1 / 3 }] };
