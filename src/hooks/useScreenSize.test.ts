/*
 * Sets the window size by hand and checks what the hook derives from it.
 */
import { renderHook } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

import { useScreenSize } from './useScreenSize';

test('on an unfolded phone, keeps QR codes as small as on other phones', () => {
  const unfolded = { width: 720, height: 860, scale: 3, fontScale: 1 };
  Dimensions.set({ window: unfolded, screen: unfolded });
  // `phoneWidth` is min(720, 480), while `width` stays uncapped.
  expect(renderHook(useScreenSize).result.current).toMatchObject({ width: 720, phoneWidth: 480 });
});
