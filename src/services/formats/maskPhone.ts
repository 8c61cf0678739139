/** 138****0001: enough to know one's own number by. What is no number stays as it is. */
export function maskPhone(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.length < 7 ? phone : digits.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2');
}
