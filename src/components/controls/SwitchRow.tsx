import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { hasNativeDriver } from '../../platform/nativeDriver';
import { Touchable } from '../base/Touchable';
import { Row, type RowProps } from '../lists/Row';
import { colors, radius } from '../tokens';

interface Props extends Pick<RowProps, 'label' | 'icon' | 'iconColor' | 'note'> {
  on: boolean;
  /** Until it is done, the switch shows that it is being turned. */
  onChange: (on: boolean) => Promise<void>;
}

/** A setting that is on or off; the whole row turns it. */
export function SwitchRow({ on, onChange, ...row }: Props) {
  const { busy, run } = useOneAtATime();
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={row.label}
      aria-checked={on}
      aria-busy={busy}
      onPress={() => void run(() => onChange(!on))}
    >
      <Row {...row} value={<Switch on={on} busy={busy} />} />
    </Touchable>
  );
}

function Switch({ on, busy }: { on: boolean; busy: boolean }) {
  const [position] = useState(() => new Animated.Value(Number(on)));

  useEffect(() => {
    Animated.timing(position, {
      toValue: busy ? 0.5 : Number(on),
      duration: 140,
      useNativeDriver: hasNativeDriver,
    }).start();
  }, [on, busy, position]);

  const translateX = position.interpolate({ inputRange: [0, 1], outputRange: [0, TRACK.width - TRACK.height] });
  return (
    <View style={[styles.track, on && styles.on]}>
      <Animated.View style={[styles.thumb, { transform: [{ translateX }] }]} />
    </View>
  );
}

const TRACK = { width: 48, height: 28 };
const MARGIN = 2;

const styles = StyleSheet.create({
  track: { ...TRACK, padding: MARGIN, borderRadius: radius.full, backgroundColor: colors.line },
  on: { backgroundColor: colors.accent },
  thumb: {
    width: TRACK.height - 2 * MARGIN,
    height: TRACK.height - 2 * MARGIN,
    borderRadius: radius.full,
    backgroundColor: colors.card,
    boxShadow: '0 1px 4px rgba(74, 50, 32, 0.24)',
  },
});
