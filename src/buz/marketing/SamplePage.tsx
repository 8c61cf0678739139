import { useRef } from 'react';
import type { ScrollViewInstance } from 'react-native';

import { Tabs, type Option } from '../../components/controls/Tabs';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';

interface Props<Key extends string> {
  title: string;
  /** At the right end of the header. */
  right?: React.ReactNode;
  footer?: React.ReactNode;
  /** Narrow the page to things of one kind. */
  filters?: readonly Option<Key>[];
  chosen?: Key;
  onChoose?: (key: Key) => void;
  children: React.ReactNode;
}

/** A page of the marketing side. All that it shows is an example, so a pull brings nothing new. */
export function SamplePage<Key extends string = never>({
  title,
  right,
  footer,
  filters,
  chosen,
  onChoose,
  children,
}: Props<Key>) {
  const page = useRef<ScrollViewInstance>(null);
  const choose = (key: Key) => {
    onChoose?.(key);
    page.current?.scrollTo({ y: 0, animated: false });
  };
  return (
    <Screen
      scrollRef={page}
      header={
        <>
          <ScreenHeader sample title={title} right={right} />
          {filters && chosen && <Tabs fullWidth tabs={filters} selectedKey={chosen} onSelect={choose} />}
        </>
      }
      footer={footer}
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      {children}
    </Screen>
  );
}
