import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space, type Color } from '../tokens';

interface Props extends Omit<TouchableProps, 'children' | 'drawnSize'> {
  label: string;
  /** `primary` once on a screen: the one thing to do next. */
  kind?: 'primary' | 'ink' | 'soft' | 'outline' | 'quiet' | 'danger';
  size?: 'large' | 'medium' | 'small';
  icon?: GlyphName;
  /** For a sign that is known by its colour. */
  iconColor?: Color;
  /** Shows that the work has begun, and takes no second press. */
  busy?: boolean;
}

const LOOKS: Record<NonNullable<Props['kind']>, { ground: Color; words: Color; line?: Color }> = {
  primary: { ground: 'accent', words: 'onAccent' },
  ink: { ground: 'ink', words: 'onInk' },
  soft: { ground: 'accentSoft', words: 'accentText' },
  outline: { ground: 'card', words: 'text', line: 'line' },
  quiet: { ground: 'transparent', words: 'accentText' },
  danger: { ground: 'dangerSoft', words: 'danger' },
};

const HEIGHTS = { large: 50, medium: 44, small: 32 };

export function Button({
  label,
  kind = 'primary',
  size = 'large',
  icon,
  iconColor,
  busy,
  disabled,
  style,
  ...props
}: Props) {
  const look = LOOKS[kind];
  const words = disabled && !busy ? (kind === 'primary' ? 'accentTextFaint' : 'textFaint') : look.words;
  const sign = disabled ? words : (iconColor ?? words);
  return (
    <Touchable
      accessibilityLabel={label}
      disabled={disabled || busy}
      drawnSize={HEIGHTS[size]}
      style={[
        styles.button,
        styles[size],
        { backgroundColor: colors[look.ground] },
        look.line && { borderWidth: 1, borderColor: colors[look.line] },
        disabled && !busy && kind !== 'quiet' && (kind === 'primary' ? styles.waiting : styles.disabled),
        style,
      ]}
      {...props}
    >
      {busy ? (
        <ActivityIndicator size="small" color={colors[words]} />
      ) : (
        icon && <Icon name={icon} size={18} color={sign} />
      )}
      <AppText
        kind={size === 'small' ? 'small' : 'body'}
        strong
        center
        color={words}
        numberOfLines={size === 'large' ? 2 : 1}
        style={styles.label}
      >
        {label}
      </AppText>
    </Touchable>
  );
}

/** Buttons side by side, each with its share of the width. */
export function ButtonRow({ children }: { children: React.ReactNode }) {
  return <View style={styles.row}>{children}</View>;
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.full,
  },
  label: { flexShrink: 1 },
  large: { minHeight: HEIGHTS.large, paddingHorizontal: space.xl },
  medium: { minHeight: HEIGHTS.medium, paddingHorizontal: space.l },
  small: { minHeight: HEIGHTS.small, paddingHorizontal: space.m },
  /** The next thing to do, once the page is filled in. */
  waiting: { backgroundColor: colors.accentSoft },
  disabled: { backgroundColor: colors.sunken, borderColor: colors.sunken },
  row: { flexDirection: 'row', gap: space.m },
});
