/*
 * Gives a page its frame: a header marked as sample, optional filter tabs under it, the content
 * and an optional footer. The caller owns the selected filter and narrows the content itself; this
 * component reports a choice and then moves the page back to the top.
 */
import { useRef } from 'react';
import type { ScrollViewInstance } from 'react-native';

import { Tabs, type Option } from '../../components/controls/Tabs';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';

interface Props<Key extends string> {
  title: string;
  /** Content at the right end of the header. */
  right?: React.ReactNode;
  footer?: React.ReactNode;
  filters?: readonly Option<Key>[];
  /**
   * The tabs appear only if this is set to a non-empty key and filters are given too.
   */
  selectedFilter?: Key;
  onSelectFilter?: (key: Key) => void;
  children: React.ReactNode;
}

/** A marketing page with sample data. Pulling down loads nothing, since there is nothing to load. */
export function SampleDataPage<Key extends string = never>({
  title,
  right,
  footer,
  filters,
  selectedFilter,
  onSelectFilter,
  children,
}: Props<Key>) {
  const scrollRef = useRef<ScrollViewInstance>(null);
  const choose = (key: Key) => {
    onSelectFilter?.(key);
    // Another filter can leave a much shorter list, so a kept scroll offset would point at the
    // wrong place.
    scrollRef.current?.scrollTo({ y: 0, animated: false });
  };
  return (
    <Screen
      scrollRef={scrollRef}
      header={
        <>
          <ScreenHeader sample title={title} right={right} />
          {filters && selectedFilter && (
            <Tabs fullWidth tabs={filters} selectedKey={selectedFilter} onSelect={choose} />
          )}
        </>
      }
      footer={footer}
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      {children}
    </Screen>
  );
}
