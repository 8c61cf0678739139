import { trimmed } from '../../api/core/fields';

/**
 * Whether this is the clearing code (联行号) of a bank branch. A code with eight digits belongs to a bank's head office,
 * which can't receive payments.
 */
export const isBranchPrcptcdCode = (code: unknown): boolean => /^\d{10,}$/.test(trimmed(code));

export const isCnapsPairComplete = (code: unknown, name: unknown): boolean =>
  isBranchPrcptcdCode(code) && trimmed(name) !== '';
