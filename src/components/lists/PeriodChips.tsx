import type { PeriodFilter } from '../../hooks/usePeriod';
import { labelOf, type Period } from '../../services/formats/periods';
import { Chip, ChipRow } from '../controls/Chip';

interface Props {
  of: PeriodFilter;
  /** A last chip for picked days; it opens the `PeriodSheet`. */
  custom?: { label: string; onPress: () => void };
  /** In front of them, where other filters of the page have theirs. */
  label?: string;
  /** Where a page has its own words for them. */
  labels?: Partial<Record<Period, string>>;
  onCard?: boolean;
}

/** The periods that a list is mostly looked at in. */
export const PeriodChips = ({ of: { periods, period, picked, choose }, custom, label, labels = {}, onCard }: Props) => (
  <ChipRow label={label}>
    {periods.map((each) => (
      <Chip
        key={each}
        onCard={onCard}
        label={labels[each] ?? labelOf(each)}
        selected={each === period}
        onPress={() => choose(each)}
      />
    ))}
    {custom && <Chip onCard={onCard} {...custom} selected={Boolean(picked)} />}
  </ChipRow>
);
