import { readNumber } from '../../api/core/fields';

/** A count as the phone's language writes it; what is unknown reads "—". */
export const grouped = (value: unknown): string => readNumber(value)?.toLocaleString() ?? '—';
