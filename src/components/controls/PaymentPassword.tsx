import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { keepFocus, regainFocus } from '../../platform/view/keepFocus';
import { AppText } from '../base/AppText';
import { Input } from '../base/Input';
import { Spinner } from '../base/Spinner';
import { colors, ownColors, radius, space } from '../tokens';
import { FieldNote } from './FieldNote';
import { NumberKeys } from './NumberKeys';

interface Props {
  /** Gets the password at its sixth digit. What it answers is why it was refused; then the boxes are empty again. */
  onFilled: (password: string) => Promise<string | void>;
  /** Between the boxes and the keys: a way to set a password. */
  children?: React.ReactNode;
}

const PAYMENT_PASSWORD_LENGTH = 6;

/** Six boxes over number keys, from side to side: in a flush sheet, or at the foot of a screen. */
export function PaymentPassword({ onFilled, children }: Props) {
  const [digits, setDigits] = useState('');
  const [error, setError] = useState('');
  const { busy, run } = useOneAtATime();
  /** What two quick presses both see, before the screen is drawn anew. */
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
      regainFocus(input);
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
          {/* Unseen over the boxes: takes a real keyboard's digits, and tells screen readers what is asked for. */}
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
        <View style={styles.status}>
          <FieldNote error={error} />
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
      <View {...keepFocus}>
        <NumberKeys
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
  boxes: { ...ownColors, flexDirection: 'row', gap: space.s },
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
  // Keeps its room, so that the keys stay under the finger.
  status: { minHeight: 24 },
  busy: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
});
