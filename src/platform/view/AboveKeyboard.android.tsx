import { useEffect, useState } from 'react';
import { Keyboard, View, type ViewProps } from 'react-native';

/** The app is drawn from edge to edge, so nothing makes room for the keyboard by itself. */
export function AboveKeyboard({ children, style }: Pick<ViewProps, 'style' | 'children'>) {
  const [height, setHeight] = useState(() => Keyboard.metrics()?.height ?? 0);
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => setHeight(endCoordinates.height));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setHeight(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return (
    <View style={style}>
      {children}
      <View style={{ height }} />
    </View>
  );
}
