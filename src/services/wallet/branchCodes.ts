import { trimmed } from '../../api/core/fields';

/** The clearing code of a branch; eight digits are that of a bank's head office, which no payment reaches. */
export const isBranchPrcptcdCode = (code: unknown): boolean => /^\d{10,}$/.test(trimmed(code));

export const isCnapsPairComplete = (code: unknown, name: unknown): boolean =>
  isBranchPrcptcdCode(code) && trimmed(name) !== '';
