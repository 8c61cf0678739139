import { View } from 'react-native';

/** In browsers only what has a box can be pressed: an unseen one lies around the drawing. */
export const TouchRoom = ({ around }: { around: number }) =>
  around > 0 && <View style={{ position: 'absolute', top: -around, right: -around, bottom: -around, left: -around }} />;
