import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  visible: boolean;
  children: React.ReactNode;
}

/** Opens and closes an area with an animation, so that the content below doesn't jump away from the user's finger. */
export function Collapsible({ visible, children }: Props) {
  const [height, setHeight] = useState(0);
  const [animatedHeight] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const animation = Animated.timing(animatedHeight, {
      toValue: visible ? height : 0,
      duration: 200,
      useNativeDriver: false,
    });
    animation.start();
    return () => animation.stop();
  }, [visible, height, animatedHeight]);

  return (
    <Animated.View style={[styles.window, { height: animatedHeight }]}>
      <View style={styles.content} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        {visible && children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // `clip` is needed in browsers: with `hidden` alone, the area can scroll under the finger while it opens, and the
  // press is lost.
  window: { overflow: 'hidden', overflowX: 'clip', overflowY: 'clip' } as ViewStyle,
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
