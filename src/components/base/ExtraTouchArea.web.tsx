import { View } from 'react-native';

/** An invisible area that makes a small button easier to press. Browsers need it, since they ignore `hitSlop`. */
export const ExtraTouchArea = ({ margin }: { margin: number }) =>
  margin > 0 && <View style={{ position: 'absolute', top: -margin, right: -margin, bottom: -margin, left: -margin }} />;
