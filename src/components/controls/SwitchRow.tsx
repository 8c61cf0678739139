import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useReducedMotion } from '../../hooks/useReducedMotion';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { ListRow, type ListRowProps } from '../lists/ListRow';
import { colors, ignoreForcedColors, radius } from '../tokens';

interface Props extends Pick<ListRowProps, 'label' | 'icon' | 'iconColor' | 'statusColor' | 'note'> {
  /** Undefined until the value has been loaded: the switch is grey and can't be pressed. */
  on: boolean | undefined;
  /** The switch shows a spinner until the promise settles. */
  onChange: (on: boolean, origin: DialogOrigin) => Promise<void>;
  disabled?: boolean;
}

/** Row with a switch. Pressing anywhere in the row toggles it. */
export function SwitchRow({ on, onChange, disabled = false, ...row }: Props) {
  const { busy, run } = useOneAtATime();
  if (on === undefined) return <ListRow {...row} value={<SwitchIndicator on={on} />} />;
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={row.label}
      aria-checked={on}
      aria-busy={busy}
      disabled={disabled}
      pressEffect="background"
      onPress={() => void run((origin) => onChange(!on, { ...origin, actionName: row.label }))}
    >
      <ListRow {...row} value={<SwitchIndicator on={on} busy={busy} disabled={disabled} />} />
    </Touchable>
  );
}

interface SwitchProps extends Pick<Props, 'on' | 'disabled'> {
  busy?: boolean;
}

/** Draws a switch that doesn't react to presses, for a card that is pressable as a whole. */
export const SwitchIndicator = ({ on, ...props }: SwitchProps) =>
  // A value that has just been loaded appears without an animation, since the user hasn't pressed anything.
  on === undefined ? <View style={[styles.track, styles.unknown]} /> : <AnimatedSwitch on={on} {...props} />;

function AnimatedSwitch({ on, busy = false, disabled }: SwitchProps & { on: boolean }) {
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
  track: { ...ignoreForcedColors, ...TRACK, padding: MARGIN, borderRadius: radius.full, backgroundColor: colors.off },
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
