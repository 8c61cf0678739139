import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  visible: boolean;
  children: React.ReactNode;
}

/** Makes room for its content softly, so that what stands below is not suddenly elsewhere under the finger. */
export function Reveal({ visible, children }: Props) {
  const [height, setHeight] = useState(0);
  const [room] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const change = Animated.timing(room, { toValue: visible ? height : 0, duration: 200, useNativeDriver: false });
    change.start();
    return () => change.stop();
  }, [visible, height, room]);

  return (
    <Animated.View style={[styles.window, { height: room }]}>
      <View style={styles.content} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        {visible && children}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // A browser scrolls what is only hidden, and lets it slip back under the finger while the room grows: the press is lost.
  window: { overflow: 'hidden', overflowX: 'clip', overflowY: 'clip' } as ViewStyle,
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
