import { useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import { usePageFocus } from '../../platform/view/pageFocus';
import { useInFront } from '../../services/navigation/useInFront';
import { SecondTapShield, useSecondTapGuard } from '../layers/SecondTap';

/** Stands at the end of each screen, and receives people when it comes to the front. */
export function Arrival() {
  const inFront = useInFront();
  const mark = useRef<ViewInstance>(null);
  usePageFocus(mark, inFront);
  useSecondTapGuard(inFront);
  return (
    <>
      <View ref={mark} />
      <SecondTapShield />
    </>
  );
}
