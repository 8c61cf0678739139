/*
 * Draws a phone or email field with the button that sends a code, the field for that code and a
 * mark once the contact is verified. The parent owns both texts, `verified` and the sender, and
 * the component keeps no state. Each edit goes to the parent as new text, followed by `onChanged`,
 * so that an earlier verification stops counting. `kind` decides which field is shown, when a code
 * can be sent and whether a verified contact is locked.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { hasPhoneNumberLength, PhoneField } from '../../../components/controls/PhoneField';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { Icon } from '../../../components/icons/Icon';
import { space } from '../../../components/tokens';
import { isEmailAddress } from '../../../services/formats/contactFormats';
import { showToast } from '../../../services/toast';
import type { ContactCode } from './useContactCode';

/**
 * The props that the parent controls for both fields. Placeholder and keyboard settings are left
 * out because they are set here.
 */
type Typed = Pick<TextFieldProps, 'value' | 'onChangeText' | 'form' | 'formError' | 'ref'>;

interface Props {
  kind: 'phone' | 'email';
  label: string;
  hint?: string;
  placeholder: string;
  contact: Typed;
  code: Typed;
  /** The platform has taken the code. */
  verified: boolean;
  /** Whatever the contact says now has yet to be verified. */
  onChanged: () => void;
  /**
   * While `seconds` is above 0, the button is disabled and shows the rest of the wait: 42 gives
   * "42秒".
   */
  sending: ContactCode;
}

/** A phone or an address where the platform reaches people, with the code that proves it to be theirs. */
export function ContactField({ kind, label, hint, placeholder, contact, code, verified, onChanged, sending }: Props) {
  const isPhone = kind === 'phone';
  const { value } = contact;
  // `onChangeText` has to come after the spread, or the parent's own handler would replace it and
  // edits would no longer reach `onChanged`.
  const typed = {
    ...contact,
    placeholder,
    onChangeText: (text: string) => {
      contact.onChangeText(text);
      onChanged();
    },
  };
  // Another address needs another code; a phone is changed by typing.
  const isLocked = verified && !isPhone;
  // A phone must have the right length and start with 1 before the button works. For an email any
  // text other than spaces is enough, since `send` checks its format and can tell the user what is
  // wrong.
  const isSendable = isPhone ? hasPhoneNumberLength(value) && value.startsWith('1') : value.trim() !== '';

  // Only emails are checked here, because the button already stays disabled for an unfit phone.
  // Surrounding spaces are cut off before sending.
  const send = () => {
    if (!isPhone && !isEmailAddress(value)) return void showToast('请输入正确的邮箱格式', 'failed');
    return void sending.send(value.trim());
  };

  // The link "更换" calls `onChanged` without touching the text. The email stays in its field, which
  // opens for typing once the parent passes `verified` as false.
  return (
    <View style={styles.field}>
      <FieldLabel required label={label} endContent={isLocked && <TextLink label="更换" onPress={onChanged} />} />
      {hint && (
        <AppText kind="small" color="textSoft">
          {hint}
        </AppText>
      )}
      <View style={styles.row}>
        <View style={styles.contact}>
          {isPhone ? (
            <PhoneField accessibilityLabel={label} {...typed} />
          ) : (
            <TextField
              accessibilityLabel={label}
              disabled={isLocked}
              keyboardType="email-address"
              inputMode="email"
              autoComplete="email"
              autoCapitalize="none"
              autoCorrect={false}
              {...typed}
            />
          )}
        </View>
        <Button
          kind="outline"
          size="medium"
          label={sending.seconds > 0 ? `${sending.seconds}秒` : '发送验证码'}
          busy={sending.busy}
          disabled={sending.seconds > 0 || !isSendable}
          style={styles.send}
          onPress={send}
        />
      </View>
      <VerificationCodeField accessibilityLabel={`${label}的验证码`} placeholder="请输入6位验证码" {...code} />
      {verified && (
        <View style={styles.verified}>
          <Icon name="check" size={16} color="success" strokeWidth={2.5} />
          <AppText kind="small" strong color="success">
            {isPhone ? '手机号已验证' : '邮箱已验证'}
          </AppText>
        </View>
      )}
    </View>
  );
}

/**
 * The row wraps: if 150 for the field, the gap and the button don't fit side by side, the button
 * moves to the next line and the field grows to the full width.
 */
const styles = StyleSheet.create({
  field: { gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
  // Beside the button while it has the room for a number.
  contact: { flexGrow: 1, flexBasis: 150 },
  // As high as the field beside it.
  send: { minHeight: 52, paddingHorizontal: space.m },
  verified: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
