import { Chip, ChipRow } from '../../components/controls/Chip';
import type { Choice } from '../../components/controls/Tabs';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';

interface Props<Key extends string> {
  title: string;
  /** At the right end of the header. */
  right?: React.ReactNode;
  footer?: React.ReactNode;
  /** Narrow the page to things of one kind. */
  filters?: readonly Choice<Key>[];
  chosen?: Key;
  onChoose?: (key: Key) => void;
  children: React.ReactNode;
}

/** A page of the marketing side. All that it shows is an example, so a pull brings nothing new. */
export const SamplePage = <Key extends string = never>({
  title,
  right,
  footer,
  filters,
  chosen,
  onChoose,
  children,
}: Props<Key>) => (
  <Screen
    header={<ScreenHeader sample title={title} right={right} />}
    footer={footer}
    refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
  >
    {filters && (
      <ChipRow>
        {filters.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === chosen} onPress={() => onChoose?.(key)} />
        ))}
      </ChipRow>
    )}
    {children}
  </Screen>
);
