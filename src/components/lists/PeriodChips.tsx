import type { PeriodFilter } from '../../hooks/usePeriod';
import { labelOf } from '../../services/formats/periods';
import { Chip, ChipRow } from '../controls/Chip';

interface Props {
  of: PeriodFilter;
  /** A last chip for picked days; it opens the `PeriodSheet`. */
  custom?: { label: string; onPress: () => void };
}

/** The periods that a list is mostly looked at in. */
export const PeriodChips = ({ of: { periods, period, picked, choose }, custom }: Props) => (
  <ChipRow>
    {periods.map((each) => (
      <Chip key={each} label={labelOf(each)} selected={each === period} onPress={() => choose(each)} />
    ))}
    {custom && <Chip {...custom} selected={Boolean(picked)} />}
  </ChipRow>
);
