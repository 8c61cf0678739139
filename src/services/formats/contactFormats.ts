/** Whether the text is a mobile number from mainland China, without a country code. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text.trim());

export const isEmailAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim());

/** Hides most of an email address, such as "li***n@example.com". */
export function maskEmail(email: string): string {
  const [name = '', domain] = email.trim().split('@');
  if (!domain) return email.trim();
  return name.length <= 2 ? `${name.charAt(0)}***@${domain}` : `${name.slice(0, 2)}***${name.slice(-1)}@${domain}`;
}
