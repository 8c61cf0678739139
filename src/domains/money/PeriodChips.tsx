import { Chip, ChipRow } from '../../components/controls/Chip';
import type { Period, Span } from '../../services/formats/calendar';

const PERIODS: { key: Period; label: string }[] = [
  { key: 'all', label: '全部' },
  { key: '1month', label: '一个月内' },
  { key: '3months', label: '三个月内' },
  { key: '6months', label: '六个月内' },
];

/** The periods that a list of money is mostly looked at in; none is chosen while picked days count. */
export const PeriodChips = ({ span, onChoose }: { span: Span; onChoose: (period: Period) => void }) => (
  <ChipRow>
    {PERIODS.map(({ key, label }) => (
      <Chip key={key} label={label} selected={key === span} onPress={() => onChoose(key)} />
    ))}
  </ChipRow>
);
