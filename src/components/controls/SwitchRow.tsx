import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useReducedMotion } from '../../hooks/useReducedMotion';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Row, type RowProps } from '../lists/Row';
import { colors, ownColors, radius } from '../tokens';

interface Props extends Pick<RowProps, 'label' | 'icon' | 'iconColor' | 'light' | 'note'> {
  /** Nothing while nobody knows: the switch is pale then, and can't be turned. */
  on: boolean | undefined;
  /** Until it is done, the switch shows that it is being turned. */
  onChange: (on: boolean, origin: DialogOrigin) => Promise<void>;
  disabled?: boolean;
}

/** A setting that is on or off; the whole row turns it. */
export function SwitchRow({ on, onChange, disabled = false, ...row }: Props) {
  const { busy, run } = useOneAtATime();
  if (on === undefined) return <Row {...row} value={<Switch on={on} />} />;
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={row.label}
      aria-checked={on}
      aria-busy={busy}
      disabled={disabled}
      feel="background"
      onPress={() => void run((origin) => onChange(!on, { ...origin, actionName: row.label }))}
    >
      <Row {...row} value={<Switch on={on} busy={busy} disabled={disabled} />} />
    </Touchable>
  );
}

interface SwitchProps extends Pick<Props, 'on' | 'disabled'> {
  busy?: boolean;
}

/** Its drawing alone, for a card that is pressed as a whole. */
export const Switch = ({ on, ...props }: SwitchProps) =>
  // One that becomes known stands where it does at once: nobody has turned it.
  on === undefined ? <View style={[styles.track, styles.unknown]} /> : <KnownSwitch on={on} {...props} />;

function KnownSwitch({ on, busy = false, disabled }: SwitchProps & { on: boolean }) {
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
  unknown: { backgroundColor: colors.skeleton },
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
