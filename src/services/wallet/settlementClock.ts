/** The region pools are paid out on working days, by the phone's own calendar. */
const HOURS = [12, 18];

const isWeekend = (day: Date) => day.getDay() % 6 === 0;

/** Both in milliseconds. At the very moment of a settlement, the next one is meant. */
export function getNextSettlementTime(now: number): number {
  const day = new Date(now);
  for (const hour of isWeekend(day) ? [] : HOURS) {
    const settlement = new Date(now).setHours(hour, 0, 0, 0);
    if (now < settlement) return settlement;
  }
  do day.setDate(day.getDate() + 1);
  while (isWeekend(day));
  return day.setHours(HOURS[0]!, 0, 0, 0);
}
