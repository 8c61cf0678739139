import { Children } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { styleAmountsInText } from '../figures/styleAmountsInText';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, radius, space, typography, type Color } from '../tokens';

export interface ButtonProps extends Omit<TouchableProps, 'children' | 'visibleSize' | 'pressEffect'> {
  label: string;
  /**
   * `primary`: the main action, once per screen. `outline`: a less important action. `ink`: a main action that has
   * nothing to do with buying.
   */
  kind?: keyof typeof LOOKS;
  /** `large`: bottom of a page or form. `medium`: in a card. `small`: end of a row. `head`: page header. */
  size?: keyof typeof SIZES;
  icon?: IconName;
  /** For an icon that is recognised by its colour, such as the Alipay logo. */
  iconColor?: Color;
  /**
   * Makes a `primary` button in a card as bright as the main button of a page. The label should have two to four
   * characters.
   */
  prominent?: boolean;
  /** Adds an arrow, for a button that only opens the next screen. */
  hasArrow?: boolean;
  /** The button looks disabled, but can be pressed: `onPress` then tells the user what is still missing. */
  incomplete?: boolean;
  /** Shows a spinner and ignores further presses. */
  busy?: boolean;
  /**
   * Length of the longest label in a row of buttons that wraps. Pass it to each button, so that all get the same width.
   */
  widthInLetters?: number;
}

interface Look {
  background: Color;
  pressed: Color;
  text: Color;
  spinner: Color;
  disabled: { background: Color; text: Color };
}

const GREY = { background: 'sunken', text: 'textFaint' } as const;

const LOOKS = {
  primary: {
    background: 'accent',
    pressed: 'accentPressed',
    text: 'onAccent',
    spinner: 'onAccent',
    disabled: { background: 'accentSoft', text: 'accentTextFaint' },
  },
  outline: {
    background: 'card',
    pressed: 'sunken',
    text: 'text',
    spinner: 'accent',
    disabled: { background: 'card', text: 'textFaint' },
  },
  /** For destructive actions beside other buttons, such as "取消订单" (cancel the order). */
  outlineDanger: {
    background: 'card',
    pressed: 'dangerSoft',
    text: 'danger',
    spinner: 'danger',
    disabled: { background: 'card', text: 'textFaint' },
  },
  ink: { background: 'ink', pressed: 'inkPressed', text: 'onInk', spinner: 'onInk', disabled: GREY },
  quiet: {
    background: 'transparent',
    pressed: 'accentSoft',
    text: 'accentText',
    spinner: 'accent',
    disabled: { background: 'transparent', text: 'textFaint' },
  },
  danger: { background: 'dangerSoft', pressed: 'dangerPressed', text: 'danger', spinner: 'danger', disabled: GREY },
} satisfies Record<string, Look>;

/** White text on orange is readable only in a large font, so smaller buttons have a darker orange. */
const SMALL_PRIMARY = { background: 'accentText', pressed: 'accentTextPressed' } as const;

const SIZES = {
  large: { height: 52, textKind: 'title', icon: 22 },
  medium: { height: 44, textKind: 'body', icon: 18 },
  small: { height: 32, textKind: 'small', icon: 14 },
  head: { height: 36, textKind: 'body', icon: 18 },
} as const;

/**
 * Separates two payments in a label, such as "消费券 ¥10 + 微信支付 ¥5" (coupon and WeChat Pay). A long label wraps here, and
 * not within an amount.
 */
const PAYMENT_SEPARATOR = ' + ';

export function Button({
  label,
  kind = 'primary',
  size = 'large',
  icon,
  iconColor,
  hasArrow,
  prominent = false,
  incomplete = false,
  busy = false,
  widthInLetters,
  disabled = false,
  style,
  ...props
}: ButtonProps) {
  const { textScale, isNarrow, isVeryNarrow } = useScreenSize();
  const { height, textKind, icon: iconSize } = SIZES[size];
  const largePrimary = kind === 'primary' && (size === 'large' || prominent);
  const look: Look = kind === 'primary' && !largePrimary ? { ...LOOKS.primary, ...SMALL_PRIMARY } : LOOKS[kind];
  const looksDisabled = (disabled || incomplete) && !busy;
  const shown = looksDisabled ? look.disabled : look;
  const parts = label.split(PAYMENT_SEPARATOR);
  // In a row of buttons, the label would wrap beside the spinner: show the spinner alone.
  const hidesLabel = busy && widthInLetters !== undefined;
  const sign = busy ? (
    <Spinner size={18} color={look.spinner} />
  ) : (
    // A narrow phone leaves out the icon, to have more room for the label.
    icon &&
    !isNarrow && (
      <Icon
        name={icon}
        size={iconSize}
        color={looksDisabled ? shown.text : (iconColor ?? shown.text)}
        strokeWidth={largePrimary ? 2.25 : undefined}
      />
    )
  );
  return (
    <Touchable
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={disabled || busy}
      visibleSize={height}
      pressEffect={look.pressed}
      style={[
        styles.button,
        styles[size],
        isVeryNarrow && styles.tight,
        { minHeight: height, backgroundColor: colors[shown.background] },
        kind.startsWith('outline') && styles.outline,
        busy && styles.busy,
        widthInLetters !== undefined && [
          styles.shares,
          { flexBasis: (widthInLetters * LETTER_WIDTH + 2 * space.s) * textScale },
        ],
        style,
      ]}
      {...props}
    >
      {parts.length === 1 && sign}
      <View style={[styles.text, hidesLabel && styles.hidden]}>
        {parts.map((part, index) => (
          <View key={index} style={styles.part}>
            {/* If the label has two lines, the icon stands beside the first one. */}
            {parts.length > 1 && index === 0 && sign}
            <AppText
              kind={largePrimary ? 'button' : textKind}
              strong={!largePrimary}
              center
              color={shown.text}
              numberOfLines={size === 'large' || isVeryNarrow ? 2 : 1}
              style={styles.label}
            >
              {styleAmountsInText(index < parts.length - 1 ? `${part} +` : part)}
            </AppText>
          </View>
        ))}
      </View>
      {hasArrow && <Icon name="xyoujiantou" size={iconSize} color={shown.text} />}
    </Touchable>
  );
}

interface RowProps {
  children: React.ReactNode;
  /** Makes all buttons equally wide. Set it if none of them is the main action. */
  equalWidths?: boolean;
}

/**
 * Places buttons side by side, or below each other on a very narrow screen. The last one is the main action and twice
 * as wide as the others.
 */
export function ButtonRow({ children, equalWidths }: RowProps) {
  const { isVeryNarrow } = useScreenSize();
  const buttons = Children.toArray(children);
  return (
    <View style={isVeryNarrow ? styles.column : styles.row}>
      {buttons.map((button, index) => (
        <View
          key={index}
          style={!isVeryNarrow && (equalWidths || index < buttons.length - 1 ? styles.share : styles.nextStep)}
        >
          {button}
        </View>
      ))}
    </View>
  );
}

const BORDER_WIDTH = 1;
const LETTER_WIDTH = typography.title.fontSize;

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.full,
    // The border is visible only in high-contrast mode, where browsers remove the background colours.
    borderWidth: BORDER_WIDTH,
    borderColor: colors.transparent,
  },
  busy: { gap: 6 },
  shares: { flexGrow: 1, paddingHorizontal: space.xs - BORDER_WIDTH },
  outline: { borderColor: colors.line },
  text: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 5 },
  part: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flexShrink: 1 },
  hidden: { display: 'none' },
  large: { paddingHorizontal: space.l - BORDER_WIDTH },
  medium: { paddingHorizontal: space.xl - BORDER_WIDTH },
  small: { paddingHorizontal: space.m - BORDER_WIDTH },
  head: { marginRight: space.s, paddingHorizontal: space.l - BORDER_WIDTH },
  tight: { paddingHorizontal: space.m - BORDER_WIDTH },
  row: { flexDirection: 'row', gap: space.m },
  column: { gap: space.s },
  share: { flex: 1 },
  nextStep: { flex: 2 },
});
