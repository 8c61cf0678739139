import type { PeriodFilter } from '../../hooks/usePeriod';
import { labelOf } from '../../services/formats/periods';
import { Chip, ChipRow } from '../controls/Chip';

interface Props {
  of: PeriodFilter;
  /** A last chip for picked days; it opens the `PeriodSheet`. */
  custom?: { label: string; onPress: () => void };
}

/** The periods that a list is mostly looked at in. */
export const PeriodChips = ({ of, custom }: Props) => (
  <ChipRow>
    <PeriodChoices of={of} />
    {custom && <Chip {...custom} selected={Boolean(of.picked)} />}
  </ChipRow>
);

/** The same in a row with other chips. */
export const PeriodChoices = ({ of: { periods, period, choose } }: Pick<Props, 'of'>) =>
  periods.map((each) => (
    <Chip key={each} label={labelOf(each)} selected={each === period} onPress={() => choose(each)} />
  ));
