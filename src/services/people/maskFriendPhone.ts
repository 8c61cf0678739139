const NO_PHONE_TEXT = '未设置';

/**
 * Hides the middle digits of a friend's phone number, unless the server has already done so. Returns 未设置 (not set) if
 * there is no number.
 */
export function maskFriendPhone(phone: string): string {
  if (phone.includes('*')) return phone;
  const digits = phone.replace(/\D/g, '');
  return digits.length < 7 ? NO_PHONE_TEXT : digits.replace(/(\d{3})\d{4}(\d{4})/, '$1**$2');
}
