import { readText, trimmed } from '../../api/core/fields';
import { formatDecimals } from '../formats/money';

/** Returns a text such as "1.3km" or "250m", or an empty text if the distance is unknown. */
export function formatDistance(kilometres: number | null): string {
  if (kilometres === null || !Number.isFinite(kilometres)) return '';
  return kilometres >= 1 ? `${Number(formatDecimals(kilometres, 1))}km` : `${Math.round(kilometres * 1000)}m`;
}

/** Matches "800 m", but not "1.2km". */
const IN_METRES = /(^|[^k])m$/;

const parseDistance = (distance: unknown) => {
  const text = trimmed(distance).toLowerCase();
  return { number: Number.parseFloat(text), isInMetres: IN_METRES.test(text) };
};

/**
 * Formats a stored distance, such as "350m" or "2.0km". A distance without a unit is in kilometres. Returns other text
 * unchanged.
 */
export function formatDistanceKm(distance: unknown): string {
  const { number, isInMetres } = parseDistance(distance);
  if (!Number.isFinite(number)) return readText(distance);
  if (!isInMetres && number >= 1) return `${formatDecimals(number, 1)}km`;
  return `${Math.max(1, Math.round(isInMetres ? number : number * 1000))}m`;
}

/** Returns a stored distance in kilometres, or 0 if it is unknown. */
export function parseKilometres(distance: unknown): number {
  const { number, isInMetres } = parseDistance(distance);
  if (!Number.isFinite(number)) return 0;
  return isInMetres ? number / 1000 : number;
}

/** Returns a percentage with at most one decimal and without "%", such as "12.3". */
export const formatProfitRatioPct = (ratio: number) => String(Number(formatDecimals(ratio, 1)));
