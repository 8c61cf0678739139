import { readNumber } from '../../api/core/fields';

/**
 * Formats a number as "1,280", whatever the phone's language: "1.280" would look like a number below 2. Returns "—" if
 * the value is unknown.
 */
export const formatCount = (value: unknown): string => readNumber(value)?.toLocaleString('zh-CN') ?? '—';
