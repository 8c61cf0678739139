import { useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import { usePageFocus } from '../../platform/view/pageFocus';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { SecondTapShield, useSecondTapGuard } from '../layers/SecondTap';

/** Stands at the end of each screen, and receives people when it comes to the front. */
export function Arrival() {
  const isScreenVisible = useIsScreenVisible();
  const mark = useRef<ViewInstance>(null);
  usePageFocus(mark, isScreenVisible);
  useSecondTapGuard(isScreenVisible);
  return (
    <>
      <View ref={mark} />
      <SecondTapShield />
    </>
  );
}
