/*
 * Builds the component that holds the business side's own screen stack. The role and the terminal
 * cart are provided around the stack, so its screens share them and they outlast a change of
 * screen. `InitialScreenProvider` gets the home screen and a test for known names, and passes
 * `isEntering` on to the stack.
 */
import { useState, type ComponentType } from 'react';

import { ScreenStack } from '../components/navigation/ScreenStack';
import { AppSideContext, BUSINESS_SIDE } from '../services/navigation/appSide';
import { InitialScreenProvider } from '../services/navigation/InitialScreenProvider';
import { createBuzScreens, type ConsumerScreens } from './buzScreens';
import { RoleContext, type BuzRole } from './common/useBuzRole';
import { TerminalCartProvider } from './mall/TerminalCartProvider';

const SCREENS_WITHOUT_BACK_SWIPE = ['BuzLogin', 'BuzMainTabs'];

/**
 * Creates the business side of the app. Its state, such as the selected role, is lost when the user leaves the business
 * side.
 */
export function createBusinessSide(consumerScreens: ConsumerScreens): ComponentType {
  // Created once, outside the component. New screen components on each render would make React
  // remount them and lose their state.
  const screens = createBuzScreens(consumerScreens);

  return function Buz() {
    // Each time the business side is mounted, the role starts as merchant again.
    const [role, setRole] = useState<BuzRole>('merchant');
    return (
      <AppSideContext value={BUSINESS_SIDE}>
        <RoleContext value={{ role, setRole }}>
          <TerminalCartProvider>
            <InitialScreenProvider home="BuzLogin" hasScreen={(name) => name in screens}>
              {(isEntering) => (
                <ScreenStack
                  screens={screens}
                  withoutBackSwipe={SCREENS_WITHOUT_BACK_SWIPE}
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
