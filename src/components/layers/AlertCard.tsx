import { ScrollView, StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import type { AlertButton } from '../../platform/alerts/alert';
import type { PendingAlert } from '../../platform/alerts/pendingAlert';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, shadow, space, typography, type Color } from '../tokens';

interface CardProps extends Pick<PendingAlert, 'title' | 'message' | 'buttons'> {
  onAnswer: (button: AlertButton) => void;
}

const WIDTH = 320;

export function AlertCard({ title, message, buttons, onAnswer }: CardProps) {
  const { width, textScale } = useScreenSize();
  const hasManyButtons = buttons.length > 2;
  /** Available width for the text of a button if two buttons are next to each other. */
  const buttonTextWidth = (Math.min(WIDTH, width - 2 * space.xl) - 2 * space.xl - space.s) / 2 - 2 * space.m;
  const stacked =
    hasManyButtons || buttons.some(({ text }) => text.length * typography.title.fontSize * textScale > buttonTextWidth);
  /**
   * The button with a filled background: the preferred one, or else the last one. If there are more than two buttons
   * and none is preferred, each button keeps its own style. Destructive buttons are always red.
   */
  const filledButton = buttons.find(({ isPreferred }) => isPreferred) ?? (hasManyButtons ? undefined : buttons.at(-1));
  return (
    <View accessibilityRole="alert" aria-label={title} style={styles.card}>
      <ScrollView contentContainerStyle={styles.text}>
        <AppText kind="title" center>
          {title}
        </AppText>
        {message !== '' && (
          <AppText color="textSoft" center style={styles.message}>
            {message}
          </AppText>
        )}
      </ScrollView>
      <View style={[styles.buttons, stacked && styles.stacked]}>
        {buttons.map((button) => {
          const { style = 'default' } = button;
          const look =
            LOOKS[style === 'destructive' || !filledButton ? style : button === filledButton ? 'default' : 'cancel'];
          return (
            <Touchable
              key={button.text}
              accessibilityLabel={button.text}
              pressEffect={look.pressed}
              style={[
                styles.button,
                !stacked && styles.share,
                hasManyButtons && style === 'cancel' && styles.last,
                look.style,
              ]}
              onPress={() => onAnswer(button)}
            >
              <AppText kind="title" center color={look.words}>
                {button.text}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: WIDTH,
    gap: space.xl,
    paddingTop: space.xl + space.xs,
    paddingBottom: space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  text: { gap: space.s, paddingHorizontal: space.xl },
  message: { whiteSpace: 'pre-line' } as object,
  buttons: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.xl },
  stacked: { flexDirection: 'column' },
  button: {
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.xl,
  },
  share: { flex: 1 },
  // Below the other buttons, as on iPhones. If "cancel" is the first button, it still gets the focus: a second press of
  // Enter must not choose a way to pay.
  last: { order: 1 } as object,
  ink: { backgroundColor: colors.ink },
  outline: { borderWidth: 1, borderColor: colors.line },
  danger: { backgroundColor: colors.danger },
});

const LOOKS: Record<NonNullable<AlertButton['style']>, { style: object; words: Color; pressed: Color | 'fade' }> = {
  default: { style: styles.ink, words: 'onInk', pressed: 'inkPressed' },
  cancel: { style: styles.outline, words: 'text', pressed: 'background' },
  destructive: { style: styles.danger, words: 'onAccent', pressed: 'fade' },
};
