import { readText, trimmed } from '../../api/core/fields';
import { withDecimals } from '../formats/money';

/** 1.3km, 250m; nothing for a distance that isn't known. */
export function formatDistance(kilometres: number | null): string {
  if (kilometres === null || !Number.isFinite(kilometres)) return '';
  return kilometres >= 1 ? `${Number(withDecimals(kilometres, 1))}km` : `${Math.round(kilometres * 1000)}m`;
}

/** "800 m", but not "1.2km". */
const IN_METRES = /(^|[^k])m$/;

const readDistance = (distance: unknown) => {
  const text = trimmed(distance).toLowerCase();
  return { number: Number.parseFloat(text), isInMetres: IN_METRES.test(text) };
};

/** A distance as it was kept, in kilometres or with its unit: 350m, 2.0km. Other words stay as they are. */
export function formatDistanceKm(distance: unknown): string {
  const { number, isInMetres } = readDistance(distance);
  if (!Number.isFinite(number)) return readText(distance);
  if (!isInMetres && number >= 1) return `${withDecimals(number, 1)}km`;
  return `${Math.max(1, Math.round(isInMetres ? number : number * 1000))}m`;
}

/** The same distance as a number; 0 when it isn't known. */
export function readKilometres(distance: unknown): number {
  const { number, isInMetres } = readDistance(distance);
  if (!Number.isFinite(number)) return 0;
  return isInMetres ? number / 1000 : number;
}

/** The points ratio without its "%": 15, 12.3 */
export const formatProfitRatioPct = (ratio: number) => String(Number(withDecimals(ratio, 1)));
