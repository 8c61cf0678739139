/** Returns a text such as "138****0001". Returns the text unchanged if it has too few digits for a phone number. */
export function maskPhone(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.length < 7 ? phone : digits.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2');
}
