import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useReducedMotion } from '../../hooks/useReducedMotion';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Row, type RowProps } from '../lists/Row';
import { colors, ownColors, radius } from '../tokens';

interface Props extends Pick<RowProps, 'label' | 'icon' | 'iconColor' | 'light' | 'note'> {
  on: boolean;
  /** Until it is done, the switch shows that it is being turned. */
  onChange: (on: boolean) => Promise<void>;
  disabled?: boolean;
}

/** A setting that is on or off; the whole row turns it. */
export function SwitchRow({ on, onChange, disabled = false, ...row }: Props) {
  const { busy, run } = useOneAtATime();
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={row.label}
      aria-checked={on}
      aria-busy={busy}
      disabled={disabled}
      feel="background"
      onPress={() => void run(() => onChange(!on))}
    >
      <Row {...row} value={<Switch on={on} busy={busy} disabled={disabled} />} />
    </Touchable>
  );
}

/** Its drawing alone, for a card that is pressed as a whole. */
export function Switch({ on, busy, disabled }: { on: boolean; busy: boolean; disabled: boolean }) {
  const still = useReducedMotion();
  const [position] = useState(() => new Animated.Value(Number(on)));

  useEffect(() => {
    Animated.timing(position, {
      toValue: busy ? 0.5 : Number(on),
      duration: still ? 0 : 140,
      useNativeDriver: hasNativeDriver,
    }).start();
  }, [on, busy, still, position]);

  const translateX = position.interpolate({ inputRange: [0, 1], outputRange: [0, TRACK.width - TRACK.height] });
  return (
    <View style={[styles.track, on && styles.on, disabled && styles.disabled]}>
      <Animated.View style={[styles.thumb, { transform: [{ translateX }] }]}>
        {busy && <Spinner size={16} />}
      </Animated.View>
    </View>
  );
}

const TRACK = { width: 48, height: 28 };
const MARGIN = 3;

const styles = StyleSheet.create({
  track: { ...ownColors, ...TRACK, padding: MARGIN, borderRadius: radius.full, backgroundColor: colors.off },
  on: { backgroundColor: colors.accent },
  disabled: { backgroundColor: colors.lineStrong },
  thumb: {
    width: TRACK.height - 2 * MARGIN,
    height: TRACK.height - 2 * MARGIN,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
});
