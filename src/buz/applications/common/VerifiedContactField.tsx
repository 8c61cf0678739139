import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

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
import type { VerificationCode } from './useVerificationCode';

type TypedFieldProps = Pick<TextFieldProps, 'value' | 'onChangeText' | 'form' | 'formError' | 'ref'>;

interface Props {
  kind: 'phone' | 'email';
  label: string;
  hint?: string;
  placeholder: string;
  contactField: TypedFieldProps;
  codeField: TypedFieldProps;
  /** Whether the server has accepted the verification code. */
  isVerified: boolean;
  /** Called when the user changes the phone number or email address, which then has to be verified again. */
  onChanged: () => void;
  verification: VerificationCode;
}

/** A field for a phone number or email address, with a second field for the verification code that was sent to it. */
export function VerifiedContactField({
  kind,
  label,
  hint,
  placeholder,
  contactField,
  codeField,
  isVerified,
  onChanged,
  verification,
}: Props) {
  const isPhone = kind === 'phone';
  const codeInput = useRef<TextInputInstance>(null);
  useImperativeHandle(codeField.ref, () => codeInput.current!);
  const { value } = contactField;
  const inputProps = {
    ...contactField,
    placeholder,
    onChangeText: (text: string) => {
      contactField.onChangeText(text);
      onChanged();
    },
  };
  // A verified email address is locked until the user presses 更换 (change). A phone number can always be edited.
  const isLocked = isVerified && !isPhone;
  const canSendCode = isPhone ? hasPhoneNumberLength(value) && value.startsWith('1') : value.trim() !== '';

  const send = () => {
    if (!isPhone && !isEmailAddress(value)) return void showToast('请输入正确的邮箱格式', 'failed');
    // Don't wait for the response: by then, the user may be typing in another field.
    codeInput.current?.focus();
    return void verification.send(value.trim());
  };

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
            <PhoneField accessibilityLabel={label} {...inputProps} />
          ) : (
            <TextField
              accessibilityLabel={label}
              disabled={isLocked}
              keyboardType="email-address"
              inputMode="email"
              autoComplete="email"
              autoCapitalize="none"
              autoCorrect={false}
              {...inputProps}
            />
          )}
        </View>
        <Button
          kind="outline"
          size="medium"
          label={verification.seconds > 0 ? `${verification.seconds}秒` : '发送验证码'}
          busy={verification.busy}
          disabled={verification.seconds > 0 || !canSendCode}
          style={styles.send}
          onPress={send}
        />
      </View>
      <VerificationCodeField
        accessibilityLabel={`${label}的验证码`}
        placeholder="请输入6位验证码"
        {...codeField}
        ref={codeInput}
      />
      {isVerified && (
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

const styles = StyleSheet.create({
  field: { gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
  // The button moves below the field if less than 150 points are left for the number.
  contact: { flexGrow: 1, flexBasis: 150 },
  // The button has the same height as the text field next to it.
  send: { minHeight: 52, paddingHorizontal: space.m },
  verified: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
