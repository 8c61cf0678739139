import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { space } from '../tokens';
import { TextField, type TextFieldProps } from './TextField';

interface Props extends Omit<TextFieldProps, 'end' | 'icon'> {
  /** Without it, the field has no button. */
  onSend?: () => void;
  /** Until the next code may be sent; 0 when it may be now. */
  secondsLeft?: number;
  sendLabel?: string;
  /** After the seconds while they run. */
  secondsUnit?: string;
  sendDisabled?: boolean;
}

export const CODE_LENGTH = 6;

/** Finds the code in a whole message that was pasted, which may name a phone number, too. */
const codeIn = (text: string) =>
  /(?:^|\D)(\d{6})(?!\d)/.exec(text)?.[1] ?? text.replace(/\s/g, '').slice(0, CODE_LENGTH);

/** The code that came by SMS, with the button that sends it. */
export function CodeField({
  onSend,
  secondsLeft = 0,
  sendLabel = '获取验证码',
  secondsUnit = 's',
  sendDisabled,
  onChangeText,
  ...props
}: Props) {
  const waiting = secondsLeft > 0;
  const disabled = waiting || sendDisabled;
  return (
    <TextField
      icon="xzhanghao"
      keyboardType="number-pad"
      inputMode="numeric"
      autoComplete="one-time-code"
      textContentType="oneTimeCode"
      onChangeText={(text) => onChangeText(codeIn(text))}
      end={
        onSend && (
          <Touchable disabled={disabled} style={styles.send} onPress={onSend}>
            <AppText kind="small" strong color={disabled ? 'textFaint' : 'accentText'} style={styles.label}>
              {waiting ? `${secondsLeft}${secondsUnit}` : sendLabel}
            </AppText>
          </Touchable>
        )
      }
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  // The width of the longest label, so that nothing jumps when the seconds take its place.
  send: { minWidth: 96, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.s },
  label: { fontVariant: ['tabular-nums'] },
});
