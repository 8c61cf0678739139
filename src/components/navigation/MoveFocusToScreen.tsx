import { useRef } from 'react';
import { View, type ViewInstance } from 'react-native';

import { useMoveFocusToPage } from '../../platform/view/pageFocus';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { DoubleTapShield, useDoubleTapGuard } from '../layers/DoubleTapShield';

/**
 * Rendered at the end of each screen. When the screen becomes visible, this component moves the browser's focus to it,
 * and ignores the second tap of a double tap.
 */
export function MoveFocusToScreen() {
  const isScreenVisible = useIsScreenVisible();
  const marker = useRef<ViewInstance>(null);
  useMoveFocusToPage(marker, isScreenVisible);
  useDoubleTapGuard(isScreenVisible);
  return (
    <>
      <View ref={marker} />
      <DoubleTapShield />
    </>
  );
}
