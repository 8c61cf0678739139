import { useState } from 'react';

import type { DayRange } from '../services/formats/calendar';
import { daysOf, upToNow, type Period } from '../services/formats/periods';
import { useToday } from './useNow';

export interface PeriodFilter {
  periods: readonly Period[];
  /** Missing while picked days count. */
  period?: Period;
  /** The days that were picked in their place. One end may be open. */
  picked?: DayRange;
  /** Tells the choice apart as part of a question: another day makes another list of "today". */
  key: string;
  /**
   * What the platform is asked for. Its day may have begun already when the phone's has not, and what was just done
   * belongs to it.
   */
  asked: () => DayRange;
  /** Ask for them in `load`: what is "today" changes while a screen stays open. */
  days: () => DayRange;
  choose: (period: Period) => void;
  pick: (days: DayRange) => void;
  /** Back to the period that the list began with. */
  clear: () => void;
}

/** Which days a list shows. `PeriodChips` and `PeriodSheet` draw the choice. */
export function usePeriod(periods: readonly Period[], start: Period = 'all'): PeriodFilter {
  const [span, setSpan] = useState<Period | DayRange>(start);
  const choice = typeof span === 'string' ? { period: span } : { picked: span };
  const today = useToday();
  const clear = () => setSpan(start);
  const days = () => (typeof span === 'string' ? daysOf(span) : span);
  return {
    periods,
    ...choice,
    key: JSON.stringify(typeof span === 'string' && span !== 'all' ? [span, today] : span),
    days,
    asked: () => upToNow(days()),
    choose: setSpan,
    pick: (days) => (days.first || days.last ? setSpan(days) : clear()),
    clear,
  };
}
