import { Children } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { withSums } from '../figures/withSums';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space, typography, type Color } from '../tokens';

export interface ButtonProps extends Omit<TouchableProps, 'children' | 'drawnSize' | 'feel'> {
  label: string;
  /** `primary` once on a screen, for the one thing to do next; `outline` beside it; `ink` where nothing is bought. */
  kind?: keyof typeof LOOKS;
  /** `large` at the foot of a page or form, `medium` inside a card, `small` at the end of a row, `head` in a page's header. */
  size?: keyof typeof SIZES;
  icon?: GlyphName;
  /** For a sign that is known by its colour. */
  iconColor?: Color;
  /** The next step of a card, as bright as a page's own: for words of two to four signs. */
  bright?: boolean;
  /** For one that only opens the next screen. */
  arrow?: boolean;
  /** Something is still missing: it looks as if it waited, and says on a press what for. */
  early?: boolean;
  /** Shows that the work has begun, and takes no second press. */
  busy?: boolean;
  /**
   * Beside others, in a row that wraps: all are of one width, as long as that holds so many letters, which the longest of
   * them has.
   */
  shares?: number;
}

interface Look {
  ground: Color;
  pressed: Color;
  words: Color;
  /** The ring that turns while it is busy. */
  ring: Color;
  disabled: { ground: Color; words: Color };
}

const GREY = { ground: 'sunken', words: 'textFaint' } as const;

const LOOKS = {
  primary: {
    ground: 'accent',
    pressed: 'accentPressed',
    words: 'onAccent',
    ring: 'onAccent',
    disabled: { ground: 'accentSoft', words: 'accentTextFaint' },
  },
  outline: {
    ground: 'card',
    pressed: 'sunken',
    words: 'text',
    ring: 'accent',
    disabled: { ground: 'card', words: 'textFaint' },
  },
  /** Beside others, for what ends something. */
  outlineDanger: {
    ground: 'card',
    pressed: 'dangerSoft',
    words: 'danger',
    ring: 'danger',
    disabled: { ground: 'card', words: 'textFaint' },
  },
  ink: { ground: 'ink', pressed: 'inkPressed', words: 'onInk', ring: 'onInk', disabled: GREY },
  quiet: {
    ground: 'transparent',
    pressed: 'accentSoft',
    words: 'accentText',
    ring: 'accent',
    disabled: { ground: 'transparent', words: 'textFaint' },
  },
  danger: { ground: 'dangerSoft', pressed: 'dangerPressed', words: 'danger', ring: 'danger', disabled: GREY },
} satisfies Record<string, Look>;

/** White words are read on orange only when they are large; smaller buttons stand on a darker one. */
const SMALL_PRIMARY = { ground: 'accentText', pressed: 'accentTextPressed' } as const;

const SIZES = {
  large: { height: 52, words: 'title', icon: 22 },
  medium: { height: 44, words: 'body', icon: 18 },
  small: { height: 32, words: 'small', icon: 14 },
  head: { height: 36, words: 'body', icon: 18 },
} as const;

/** Where two payments make one button, a second line begins between them and not within one. */
const BETWEEN_SUMS = ' + ';

export function Button({
  label,
  kind = 'primary',
  size = 'large',
  icon,
  iconColor,
  arrow,
  bright = false,
  early = false,
  busy = false,
  shares,
  disabled = false,
  style,
  ...props
}: ButtonProps) {
  const { growth, isNarrow, isTight } = useScreenSize();
  const { height, words, icon: iconSize } = SIZES[size];
  const largePrimary = kind === 'primary' && (size === 'large' || bright);
  const look: Look = kind === 'primary' && !largePrimary ? { ...LOOKS.primary, ...SMALL_PRIMARY } : LOOKS[kind];
  const waits = (disabled || early) && !busy;
  const shown = waits ? look.disabled : look;
  const parts = label.split(BETWEEN_SUMS);
  // Beside it, the words would break.
  const isRingAlone = busy && isNarrow && shares !== undefined;
  const sign = busy ? (
    <Spinner size={18} color={look.ring} />
  ) : (
    // Rather than its words.
    icon &&
    !isNarrow && (
      <Icon
        name={icon}
        size={iconSize}
        color={waits ? shown.words : (iconColor ?? shown.words)}
        strokeWidth={largePrimary ? 2.25 : undefined}
      />
    )
  );
  return (
    <Touchable
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={disabled || busy}
      drawnSize={height}
      feel={look.pressed}
      style={[
        styles.button,
        styles[size],
        isTight && styles.tight,
        { minHeight: height, backgroundColor: colors[shown.ground] },
        kind.startsWith('outline') && styles.outline,
        busy && styles.busy,
        shares !== undefined && [styles.shares, { flexBasis: (shares * LETTER + 2 * space.s) * growth }],
        style,
      ]}
      {...props}
    >
      {parts.length === 1 && sign}
      <View style={[styles.words, isRingAlone && styles.hidden]}>
        {parts.map((part, index) => (
          <View key={index} style={styles.part}>
            {/* Beside the first line, also when there is a second one. */}
            {parts.length > 1 && index === 0 && sign}
            <AppText
              kind={largePrimary ? 'button' : words}
              strong={!largePrimary}
              center
              color={shown.words}
              numberOfLines={size === 'large' || isTight ? 2 : 1}
              style={styles.label}
            >
              {withSums(index < parts.length - 1 ? `${part} +` : part)}
            </AppText>
          </View>
        ))}
      </View>
      {arrow && <Icon name="xyoujiantou" size={iconSize} color={shown.words} />}
    </Touchable>
  );
}

interface RowProps {
  children: React.ReactNode;
  /** When none of them is the next step. */
  even?: boolean;
}

/**
 * Buttons side by side, or below each other where their words have no room. The last one is the next step and takes two
 * thirds.
 */
export function ButtonRow({ children, even }: RowProps) {
  const { isTight } = useScreenSize();
  const buttons = Children.toArray(children);
  return (
    <View style={isTight ? styles.column : styles.row}>
      {buttons.map((button, index) => (
        <View key={index} style={!isTight && (even || index < buttons.length - 1 ? styles.share : styles.nextStep)}>
          {button}
        </View>
      ))}
    </View>
  );
}

const LINE = 1;
const LETTER = typography.title.fontSize;

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.full,
    // Seen where people have chosen their own colours, which leave no grounds.
    borderWidth: LINE,
    borderColor: colors.transparent,
  },
  busy: { gap: 6 },
  shares: { flexGrow: 1, paddingHorizontal: space.xs - LINE },
  outline: { borderColor: colors.line },
  words: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 5 },
  part: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flexShrink: 1 },
  hidden: { display: 'none' },
  large: { paddingHorizontal: space.l - LINE },
  medium: { paddingHorizontal: space.xl - LINE },
  small: { paddingHorizontal: space.m - LINE },
  head: { marginRight: space.s, paddingHorizontal: space.l - LINE },
  tight: { paddingHorizontal: space.m - LINE },
  row: { flexDirection: 'row', gap: space.m },
  column: { gap: space.s },
  share: { flex: 1 },
  nextStep: { flex: 2 },
});
