/** 1.3km, 250m; nothing for a distance that isn't known. */
export function formatDistance(kilometres: number | null): string {
  if (kilometres === null || !Number.isFinite(kilometres)) return '';
  return kilometres >= 1 ? `${Number(kilometres.toFixed(1))}km` : `${Math.round(kilometres * 1000)}m`;
}

/** The points ratio without its "%": 15, 12.3 */
export const formatProfitRatioPct = (ratio: number) => String(Math.round(ratio * 10) / 10);
