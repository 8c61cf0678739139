import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenSize } from '../../hooks/useScreenSize';
import { keepFocusProps, refocusIfLost } from '../../platform/view/keepFocus';
import { AppText } from '../base/AppText';
import { Input } from '../base/Input';
import { Spinner } from '../base/Spinner';
import { colors, ignoreForcedColors, radius, space } from '../tokens';
import { FieldMessage } from './FieldMessage';
import { NumberKeypad } from './NumberKeypad';

interface Props {
  /**
   * Called with the password after its sixth digit. To refuse it, resolve with an error message: the boxes are then
   * emptied.
   */
  onFilled: (password: string) => Promise<string | void>;
  /** Shown between the boxes and the keypad, such as a link to set a password. */
  children?: React.ReactNode;
}

const PAYMENT_PASSWORD_LENGTH = 6;
/** Reserved for the messages, so that the keypad never moves while the user types. Grows with the text size. */
const MESSAGE_HEIGHT = 24;

/**
 * Six boxes for the payment password, with a keypad below them. The keypad is as wide as the screen, so place this
 * component in an `unpadded` sheet or at the bottom of a screen.
 */
export function PaymentPasswordInput({ onFilled, children }: Props) {
  const [digits, setDigits] = useState('');
  const [error, setError] = useState('');
  const { busy, run } = useOneAtATime();
  const { textScale } = useScreenSize();
  /** Holds the latest digits: a second quick press may come before the state has been rendered. */
  const typed = useRef('');
  const input = useRef<TextInputInstance>(null);

  const change = (text: string) => {
    if (busy) return;
    typed.current = text.replace(/\D/g, '').slice(0, PAYMENT_PASSWORD_LENGTH);
    setDigits(typed.current);
    setError('');
    if (typed.current.length < PAYMENT_PASSWORD_LENGTH) return;
    void run(async () => {
      const refusal = await onFilled(typed.current);
      if (!refusal) return;
      typed.current = '';
      setDigits('');
      setError(refusal);
      refocusIfLost(input);
    });
  };

  return (
    <View>
      <View style={styles.proof}>
        <View>
          <View aria-hidden style={styles.boxes}>
            {Array.from({ length: PAYMENT_PASSWORD_LENGTH }, (_, index) => {
              const next = index === digits.length;
              return (
                <View key={index} style={[styles.box, next && styles.next, Boolean(error) && styles.refused]}>
                  {index < digits.length && <View style={styles.dot} />}
                  {next && <View style={[styles.cursor, Boolean(error) && styles.refusedCursor]} />}
                </View>
              );
            })}
          </View>
          {/* Invisible text field over the boxes: it receives digits from a hardware keyboard and has the label for screen readers. */}
          <Input
            ref={input}
            autoFocus
            secureTextEntry
            caretHidden
            showSoftInputOnFocus={false}
            inputMode="none"
            autoComplete="off"
            textContentType="none"
            accessibilityLabel="支付密码"
            value={digits}
            style={styles.input}
            onChangeText={change}
          />
        </View>
        <View style={{ minHeight: MESSAGE_HEIGHT * textScale }}>
          <FieldMessage error={error} />
          {busy && (
            <View style={styles.busy}>
              <Spinner />
              <AppText color="textSoft" accessibilityLiveRegion="polite">
                验证中...
              </AppText>
            </View>
          )}
        </View>
        {children}
      </View>
      <View {...keepFocusProps}>
        <NumberKeypad
          disabled={busy}
          onDigit={(digit) => change(typed.current + digit)}
          onDelete={() => change(typed.current.slice(0, -1))}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  proof: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  boxes: { ...ignoreForcedColors, flexDirection: 'row', gap: space.s },
  box: {
    flex: 1,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 2,
    borderColor: colors.transparent,
    backgroundColor: colors.background,
  },
  next: { borderColor: colors.accent, backgroundColor: colors.card },
  refused: { borderWidth: 1.5, borderColor: colors.danger, backgroundColor: colors.card },
  dot: { width: 12, height: 12, borderRadius: radius.full, backgroundColor: colors.ink },
  cursor: { width: 2, height: 24, borderRadius: 1, backgroundColor: colors.accent },
  refusedCursor: { backgroundColor: colors.danger },
  input: { ...StyleSheet.absoluteFill, opacity: 0, cursor: 'pointer' },
  busy: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
});
