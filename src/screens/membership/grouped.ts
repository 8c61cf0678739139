import { readNumber } from '../../api/core/fields';

/** "1,280", whatever the phone's language: "1.280" would be little more than one. What is unknown reads "—". */
export const grouped = (value: unknown): string => readNumber(value)?.toLocaleString('zh-CN') ?? '—';
