/** When the dividend pools are paid out on working days. */
const HOURS = [12, 18];

/** The latest settlements before a moment, newest first. */
export function settlementsBefore(moment: Date, count: number): Date[] {
  const found: Date[] = [];
  const day = new Date(moment);
  while (found.length < count) {
    const isWorkingDay = day.getDay() % 6 !== 0;
    for (const hour of isWorkingDay ? HOURS.toReversed() : []) {
      const settlement = new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, 0, 4);
      if (settlement < moment && found.length < count) found.push(settlement);
    }
    day.setDate(day.getDate() - 1);
    day.setHours(23, 59, 59);
  }
  return found;
}
