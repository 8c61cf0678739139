import { useState, type ComponentType } from 'react';

import { ScreenStack } from '../components/navigation/ScreenStack';
import { EntryPoint } from '../services/navigation/EntryPoint';
import { BUSINESS_TREE, TreeContext } from '../services/navigation/tree';
import { buzScreens, type ConsumerScreens } from './buzScreens';
import { RoleContext, type BuzRole } from './common/useBuzRole';
import { TerminalCartProvider } from './mall/TerminalCartProvider';

const NO_SWIPE_OUT = ['BuzLogin', 'BuzMainTabs'];

/** The business side, with the consumer screens that stand in it again. It keeps nothing beyond its own closing. */
export function buzWith(consumerScreens: ConsumerScreens): ComponentType {
  const screens = buzScreens(consumerScreens);

  return function Buz() {
    const [role, setRole] = useState<BuzRole>('merchant');
    return (
      <TreeContext value={BUSINESS_TREE}>
        <RoleContext value={{ role, setRole }}>
          <TerminalCartProvider>
            <EntryPoint home="BuzLogin" isScreen={(name) => name in screens}>
              {(isEntering) => (
                <ScreenStack screens={screens} withoutBackSwipe={NO_SWIPE_OUT} isEntering={isEntering} inOwnPage />
              )}
            </EntryPoint>
          </TerminalCartProvider>
        </RoleContext>
      </TreeContext>
    );
  };
}
