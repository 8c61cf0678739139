const UNKNOWN = '未设置';

/** A friend's number with its middle hidden, unless the platform has done so already. */
export function showPhone(phone: string): string {
  if (phone.includes('*')) return phone;
  const digits = phone.replace(/\D/g, '');
  return digits.length < 7 ? UNKNOWN : digits.replace(/(\d{3})\d{4}(\d{4})/, '$1**$2');
}
