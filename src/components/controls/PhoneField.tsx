import { isTypedIntoFullField } from './isTypedIntoFullField';
import { TextField, type StandaloneFieldProps } from './TextField';

/** Length of a mobile phone number in mainland China. */
const PHONE_LENGTH = 11;

export const hasPhoneNumberLength = (text: string) => text.trim().length === PHONE_LENGTH;

/** Removes country code, spaces and symbols, for instance from "+86 138-0000-0001" or "138.0000.0001". */
export const normalizePhoneNumber = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/[^\d+]/g, '')
    .replace(/(?!^)\+/g, '')
    .replace(/^((\+|00)86|86(?=\d{11}$))/, '')
    .slice(0, PHONE_LENGTH);

/**
 * Returns the phone number after the user has typed or pasted something. A digit that is typed into a complete number is
 * ignored.
 */
export const normalizeTypedPhoneNumber = (before: string, text: string) =>
  isTypedIntoFullField(before, text, PHONE_LENGTH) ? before : normalizePhoneNumber(text);

export function PhoneField({ onChangeText, ...props }: Omit<StandaloneFieldProps, 'icon'>) {
  return (
    <TextField
      icon="xshebeizhuangtai"
      form={undefined}
      keyboardType="phone-pad"
      inputMode="tel"
      autoComplete="tel"
      textContentType="telephoneNumber"
      placeholder="请输入手机号"
      onChangeText={(text) => {
        const phone = normalizeTypedPhoneNumber(props.value, text);
        if (phone !== props.value) onChangeText(phone);
      }}
      {...props}
    />
  );
}
