/**
 * The regional dividend pools are paid out at these hours from Monday to Friday. The app uses the phone's time zone.
 */
const SETTLEMENT_HOURS = [12, 18];

const isWeekend = (day: Date) => day.getDay() % 6 === 0;

/**
 * Returns the time of the next dividend payout. Expects and returns milliseconds. At the exact time of a payout,
 * returns the following one.
 */
export function getNextSettlementTime(now: number): number {
  const day = new Date(now);
  for (const hour of isWeekend(day) ? [] : SETTLEMENT_HOURS) {
    const settlement = new Date(now).setHours(hour, 0, 0, 0);
    if (now < settlement) return settlement;
  }
  do day.setDate(day.getDate() + 1);
  while (isWeekend(day));
  return day.setHours(SETTLEMENT_HOURS[0]!, 0, 0, 0);
}
