import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, MIN_TOUCH_SIZE, space } from '../tokens';
import { isTypedIntoFullField } from './isTypedIntoFullField';
import { TextField, type StandaloneFieldProps } from './TextField';

interface Props extends Omit<StandaloneFieldProps, 'endContent'> {
  /** Called when the user requests a code. Without this callback, the field has no button. */
  onSend?: () => void;
  /** Time until the user can request another code. At 0, the button is enabled. */
  secondsLeft?: number;
  sendLabel?: string;
  /** Text after the remaining seconds, such as "秒后重发" (seconds until you can resend). */
  secondsUnit?: string;
  sendDisabled?: boolean;
  /** For codes that are sent by e-mail, which contain letters. */
  allowsLetters?: boolean;
}

export const CODE_LENGTH = 6;

/**
 * Finds a code of six letters and digits in an e-mail. The code must contain a digit: otherwise, any word with six
 * letters would match, such as the sender's name.
 */
const EMAIL_CODE = /(?:^|[^a-z\d])((?=[a-z]*\d)[a-z\d]{6})(?![a-z\d@])/i;

/** Returns the code in a pasted text. This may be the whole message, which can also contain a phone number. */
function extractCode(pasted: string, letters?: boolean): string {
  const text = pasted.normalize('NFKC');
  const whole = (letters ? EMAIL_CODE : /(?:^|\D)(\d{6})(?!\d)/).exec(text)?.[1];
  return whole ?? text.replace(letters ? /\s/g : /\D/g, '').slice(0, CODE_LENGTH);
}

/**
 * Field for a code that was sent by SMS or e-mail, with a button that requests it. Gets the focus once a code has been
 * sent.
 */
export function VerificationCodeField({
  onSend,
  secondsLeft = 0,
  sendLabel = '获取验证码',
  secondsUnit = 's',
  sendDisabled,
  allowsLetters,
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
      // Typing then replaces an old code. Never select an incomplete code: Android also selects the text when the
      // countdown changes the field's width, and the next digit would replace it.
      selectTextOnFocus={props.value.length === CODE_LENGTH}
      onChangeText={(text) => {
        if (!isTypedIntoFullField(props.value, text, CODE_LENGTH)) onChangeText(extractCode(text, allowsLetters));
      }}
      endContent={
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
      {...(allowsLetters && LETTER_KEYBOARD)}
      {...props}
    />
  );
}

const LETTER_KEYBOARD = { keyboardType: 'default', inputMode: 'text', autoCapitalize: 'characters' } as const;

const styles = StyleSheet.create({
  line: { width: 1, height: 20, backgroundColor: colors.lineStrong },
  send: { minHeight: MIN_TOUCH_SIZE, justifyContent: 'center', paddingLeft: space.xs, paddingRight: space.m },
  label: { fontVariant: ['tabular-nums'] },
});
