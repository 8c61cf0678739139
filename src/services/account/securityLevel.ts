export type SecurityLevel = 'high' | 'medium' | 'low';

interface Safeguards {
  phone?: string;
  hasPassword?: boolean;
  hasPaymentPassword?: boolean;
  hasEmail?: boolean;
}

/** How well an account is kept. Accounts of other apps that it is linked to make it no safer. */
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
