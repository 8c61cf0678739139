import { TextField, type BriefFieldProps } from './TextField';

/** A mainland mobile number. */
const PHONE_LENGTH = 11;

export const isPhoneNumber = (text: string) => text.trim().length === PHONE_LENGTH;

/** Takes a number as contacts, autofill and other apps write it, such as "+86 138-0000-0001" or "138.0000.0001". */
export const plainPhone = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/[^\d+]/g, '')
    .replace(/(?!^)\+/g, '')
    .replace(/^((\+|00)86|86(?=\d{11}$))/, '')
    .slice(0, PHONE_LENGTH);

export function PhoneField({ onChangeText, ...props }: Omit<BriefFieldProps, 'icon'>) {
  return (
    <TextField
      icon="xshebeizhuangtai"
      form={undefined}
      keyboardType="phone-pad"
      inputMode="tel"
      autoComplete="tel"
      textContentType="telephoneNumber"
      placeholder="请输入手机号"
      onChangeText={(text) => onChangeText(plainPhone(text))}
      {...props}
    />
  );
}
