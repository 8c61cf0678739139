import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

interface Props {
  visible: boolean;
  children: React.ReactNode;
}

/** Makes room for its content softly, so that what stands below is not suddenly elsewhere under the finger. */
export function Reveal({ visible, children }: Props) {
  const [height, setHeight] = useState(0);
  const [share] = useState(() => new Animated.Value(visible ? 1 : 0));

  useEffect(() => {
    const change = Animated.timing(share, { toValue: visible ? 1 : 0, duration: 200, useNativeDriver: false });
    change.start();
    return () => change.stop();
  }, [visible, share]);

  return (
    <Animated.View style={[styles.window, { opacity: share, height: Animated.multiply(share, height) }]}>
      <View
        style={styles.content}
        // Its last height stays while the room closes.
        onLayout={({ nativeEvent }) => nativeEvent.layout.height > 0 && setHeight(nativeEvent.layout.height)}
      >
        {visible && children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  window: { overflow: 'hidden' },
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
