/** The dividend pools pay at these hours on working days. */
const SETTLEMENT_HOURS = [12, 18];

/** Returns the latest settlements before a time, newest first. */
export function getSettlementsBefore(moment: Date, count: number): Date[] {
  const found: Date[] = [];
  const day = new Date(moment);
  while (found.length < count) {
    const isWorkingDay = day.getDay() % 6 !== 0;
    for (const hour of isWorkingDay ? SETTLEMENT_HOURS.toReversed() : []) {
      const settlement = new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, 0, 4);
      if (settlement < moment && found.length < count) found.push(settlement);
    }
    day.setDate(day.getDate() - 1);
    day.setHours(23, 59, 59);
  }
  return found;
}
