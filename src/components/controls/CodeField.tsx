import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space, TOUCH_SIZE } from '../tokens';
import { TextField, type BriefFieldProps } from './TextField';

interface Props extends Omit<BriefFieldProps, 'end'> {
  /** Without it, the field has no button. */
  onSend?: () => void;
  /** Until the next code may be sent; 0 when it may be now. */
  secondsLeft?: number;
  sendLabel?: string;
  /** After the seconds while they run. */
  secondsUnit?: string;
  sendDisabled?: boolean;
  /** It came by e-mail and has letters, too. */
  letters?: boolean;
}

export const CODE_LENGTH = 6;

/** One with a digit in it, or the name of whoever has sent it would pass for one. */
const MAILED = /(?:^|[^a-z\d])((?=[a-z]*\d)[a-z\d]{6})(?![a-z\d@])/i;

/** Finds the code in a whole message that was pasted, which may name a phone number, too. */
function codeIn(pasted: string, letters?: boolean): string {
  const text = pasted.normalize('NFKC');
  const whole = (letters ? MAILED : /(?:^|\D)(\d{6})(?!\d)/).exec(text)?.[1];
  return whole ?? text.replace(letters ? /\s/g : /\D/g, '').slice(0, CODE_LENGTH);
}

/** The code that came by SMS, with the button that sends it. Once one is on its way, the cursor stands in the field. */
export function CodeField({
  onSend,
  secondsLeft = 0,
  sendLabel = '获取验证码',
  secondsUnit = 's',
  sendDisabled,
  letters,
  onChangeText,
  ref,
  ...props
}: Props) {
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current!);
  const waiting = secondsLeft > 0;
  const disabled = waiting || sendDisabled;

  const wasWaiting = useRef(waiting);
  useEffect(() => {
    if (waiting && !wasWaiting.current) input.current?.focus();
    wasWaiting.current = waiting;
  }, [waiting]);

  return (
    <TextField
      ref={input}
      form={undefined}
      icon={props.label ? undefined : 'xzhanghao'}
      keyboardType="number-pad"
      inputMode="numeric"
      autoComplete="one-time-code"
      textContentType="oneTimeCode"
      onChangeText={(text) => onChangeText(codeIn(text, letters))}
      end={
        onSend && (
          <>
            <View style={styles.line} />
            <Touchable disabled={disabled} style={styles.send} onPress={onSend}>
              <AppText strong color={disabled ? 'textFaint' : 'accentText'} style={styles.label}>
                {waiting ? `${secondsLeft}${secondsUnit}` : sendLabel}
              </AppText>
            </Touchable>
          </>
        )
      }
      {...(letters && LETTERS)}
      {...props}
    />
  );
}

const LETTERS = { keyboardType: 'default', inputMode: 'text', autoCapitalize: 'characters' } as const;

const styles = StyleSheet.create({
  line: { width: 1, height: 20, backgroundColor: colors.lineStrong },
  send: { minHeight: TOUCH_SIZE, justifyContent: 'center', paddingLeft: space.xs, paddingRight: space.m },
  label: { fontVariant: ['tabular-nums'] },
});
