import { useState } from 'react';

import { Tabs } from '../../components/controls/Tabs';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { Controls } from './kit/Controls';
import { Figures } from './kit/Figures';
import { Layers } from './kit/Layers';
import { Lists } from './kit/Lists';
import { States } from './kit/States';

const PARTS = { Controls, Lists, Layers, Figures, States };
const TABS = (Object.keys(PARTS) as (keyof typeof PARTS)[]).map((key) => ({ key, label: key }));

/** The whole kit: every piece in its states, when to take it and when not. Open /kit in a development build. */
export function Kit() {
  const [chosen, setChosen] = useState(TABS[0]!.key);
  const Part = PARTS[chosen];
  return (
    <Screen
      header={
        <>
          <ScreenHeader title="组件一览" />
          <Tabs fullWidth tabs={TABS} selectedKey={chosen} onSelect={setChosen} />
        </>
      }
    >
      <Part />
    </Screen>
  );
}
