/*
 * Shows one group of component samples at a time, chosen by tabs.
 */
import { useState } from 'react';

import { Tabs } from '../../components/controls/Tabs';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { Controls } from './kit/Controls';
import { Figures } from './kit/Figures';
import { Layers } from './kit/Layers';
import { Lists } from './kit/Lists';
import { States } from './kit/States';

const PAGES = { Controls, Lists, Layers, Figures, States };
/**
 * The keys of PAGES are also the labels, so a new page gets its tab by itself. The cast is needed
 * because Object.keys returns plain strings.
 */
const TABS = (Object.keys(PAGES) as (keyof typeof PAGES)[]).map((key) => ({ key, label: key }));

/** Shows all components in their states, and says when to use them. Open /kit in a development build. */
export function Kit() {
  const [selectedKey, setSelectedKey] = useState(TABS[0]!.key);
  // Only this page is mounted, so the others lose their state.
  const Page = PAGES[selectedKey];
  return (
    <Screen
      header={
        <>
          <ScreenHeader title="组件一览" />
          <Tabs fullWidth tabs={TABS} selectedKey={selectedKey} onSelect={setSelectedKey} />
        </>
      }
    >
      <Page />
    </Screen>
  );
}
