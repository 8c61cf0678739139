import { useState } from 'react';

import type { DayRange } from '../services/formats/calendar';
import { extendToDayInChina, getPeriodDays, type Period } from '../services/formats/periods';
import { useToday } from './useNow';

export interface PeriodFilter {
  periods: readonly Period[];
  /** Undefined if the user has picked custom days. */
  period?: Period;
  /** The days that the user has picked instead of a period. One end may be missing. */
  customDays?: DayRange;
  /**
   * Put this into the query of a data hook. The key of "today" changes at midnight, so that the list is loaded again.
   */
  key: string;
  /**
   * Returns the days for a request. If the period ends today, it is extended to the current day in China, where the
   * next day may have begun already. Otherwise the newest entries would be missing.
   */
  daysForServer: () => DayRange;
  /**
   * Returns the selected days. Call this each time the data is loaded, because "today" is another day after midnight.
   */
  days: () => DayRange;
  choosePeriod: (period: Period) => void;
  pickDays: (days: DayRange) => void;
  /** Selects the initial period again. */
  reset: () => void;
}

/** Holds the period that the user has selected for a list. Show it with `PeriodChips` and `DateRangeSheet`. */
export function usePeriodFilter(periods: readonly Period[], start: Period = 'all'): PeriodFilter {
  const [selection, setSelection] = useState<Period | DayRange>(start);
  const choice = typeof selection === 'string' ? { period: selection } : { customDays: selection };
  const today = useToday();
  const reset = () => setSelection(start);
  const days = () => (typeof selection === 'string' ? getPeriodDays(selection) : selection);
  return {
    periods,
    ...choice,
    key: JSON.stringify(typeof selection === 'string' && selection !== 'all' ? [selection, today] : selection),
    days,
    daysForServer: () => extendToDayInChina(days()),
    choosePeriod: setSelection,
    pickDays: (days) => (days.first || days.last ? setSelection(days) : reset()),
    reset,
  };
}
