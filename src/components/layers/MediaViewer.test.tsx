import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, View } from 'react-native';

import { fullResolutionStyle } from '../../platform/view/fullResolutionStyle';
import { BaseImage } from '../base/BaseImage';
import { Picture } from '../base/Picture';
import { MediaViewer } from './MediaViewer';
import { Zoomable } from './Zoomable';

jest.mock('../../platform/media/videoPlayer', () => ({ VideoPlayer: () => null }));

test.each([
  ['a long screenshot is', { width: 750, height: 6000 }, true],
  ['a photo, which would take too much room, is not', { width: 3000, height: 12000 }, false],
])('%s drawn sharp once it is enlarged', (_what, size, sharp) => {
  render(<MediaViewer visible media={[{ uri: 'https://lumora.example/1.png' }]} onClose={() => {}} />);
  const place = () => StyleSheet.flatten(screen.UNSAFE_getByType(Picture).props.style);
  act(() => screen.UNSAFE_getByType(BaseImage).props.onLoad(size));
  expect(place().transform).toBeUndefined();

  const fingers = (apart: number) => {
    const touches = [-apart, apart].map((pageX) => ({ pageX, pageY: 0 }));
    return { nativeEvent: { ...touches[0], touches } };
  };
  const room = screen.UNSAFE_getByType(Zoomable).findByType(View);
  fireEvent(room, 'responderGrant', fingers(20));
  fireEvent(room, 'responderMove', fingers(40));
  expect(place().transform === fullResolutionStyle.transform).toBe(sharp);
});
