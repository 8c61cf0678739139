import { useState, type ComponentType } from 'react';

import { ScreenStack } from '../components/navigation/ScreenStack';
import { AppSideContext, BUSINESS_SIDE } from '../services/navigation/appSide';
import { InitialScreenProvider } from '../services/navigation/InitialScreenProvider';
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
      <AppSideContext value={BUSINESS_SIDE}>
        <RoleContext value={{ role, setRole }}>
          <TerminalCartProvider>
            <InitialScreenProvider home="BuzLogin" hasScreen={(name) => name in screens}>
              {(isEntering) => (
                <ScreenStack
                  screens={screens}
                  withoutBackSwipe={NO_SWIPE_OUT}
                  isEntering={isEntering}
                  isInPrivatePage
                />
              )}
            </InitialScreenProvider>
          </TerminalCartProvider>
        </RoleContext>
      </AppSideContext>
    );
  };
}
