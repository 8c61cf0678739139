export type SecurityLevel = 'high' | 'medium' | 'low';

interface Safeguards {
  phone?: string;
  hasPassword?: boolean;
  hasPaymentPassword?: boolean;
  hasEmail?: boolean;
}

/**
 * Rates how well the account is protected. Linked WeChat or Apple accounts don't count, because they don't make it
 * safer.
 */
export function calculateSecurityLevel({
  phone,
  hasPassword,
  hasPaymentPassword,
  hasEmail,
}: Safeguards): SecurityLevel {
  const count = [phone?.trim(), hasPassword, hasPaymentPassword, hasEmail].filter(Boolean).length;
  if (count === 4) return 'high';
  return count >= 2 ? 'medium' : 'low';
}
