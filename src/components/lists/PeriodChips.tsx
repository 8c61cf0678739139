import type { PeriodFilter } from '../../hooks/usePeriodFilter';
import { formatDateRange, getPeriodLabel, type Period } from '../../services/formats/periods';
import { AppText } from '../base/AppText';
import { Chip, ChipRow } from '../controls/Chip';

interface Props {
  filter: PeriodFilter;
  /** A last chip for days that the user picks in the `DateRangeSheet`. */
  customChip?: { label: string; onPress: () => void };
  /** Text before the chips. Needed if the page has other filters with a label. */
  label?: string;
  /** Replaces the usual names of the periods. */
  labels?: Partial<Record<Period, string>>;
  onCard?: boolean;
}

export const PeriodChips = ({
  filter: { periods, period, customDays, choosePeriod },
  customChip,
  label,
  labels = {},
  onCard,
}: Props) => (
  <ChipRow label={label}>
    {periods.map((each) => (
      <Chip
        key={each}
        onCard={onCard}
        label={labels[each] ?? getPeriodLabel(each)}
        selected={each === period}
        onPress={() => choosePeriod(each)}
      />
    ))}
    {customChip && <Chip onCard={onCard} {...customChip} selected={Boolean(customDays)} />}
  </ChipRow>
);

/** Shows the days that the user has picked instead of a period. Needed if no chip shows them. */
export const PickedDays = ({ filter: { customDays } }: Pick<Props, 'filter'>) =>
  customDays && (
    <AppText kind="small" color="textSoft">
      {formatDateRange(customDays)}
    </AppText>
  );
