/*
 * Renders the viewer with made-up media and drives it through image loads, touches and rerenders.
 * One test checks when a zoomed image switches to full resolution, the other when a changed list
 * closes the viewer.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, View } from 'react-native';

import { fullResolutionStyle } from '../../platform/view/fullResolutionStyle';
import { BaseImage } from '../base/BaseImage';
import { Picture } from '../base/Picture';
import { MediaViewer } from './MediaViewer';
import { Zoomable } from './Zoomable';

jest.mock('../../platform/media/videoPlayer', () => ({ VideoPlayer: () => null }));

// The height must exceed 4 times the width: 6000 / 750 is 8, but 12000 / 3000 is exactly 4 and
// stays out.
test.each([
  ['a long screenshot', { width: 750, height: 6000 }, true],
  ['a very large photo', { width: 3000, height: 12000 }, false],
])('shows an enlarged picture in full resolution unless it is too large: %s', (_what, size, sharp) => {
  render(<MediaViewer visible media={[{ uri: 'https://lumora.example/1.png' }]} onClose={() => {}} />);
  const getStyle = () => StyleSheet.flatten(screen.UNSAFE_getByType(Picture).props.style);
  act(() => screen.UNSAFE_getByType(BaseImage).props.onLoad(size));
  // Loading only records that the image is long; the style also needs a zoom.
  expect(getStyle().transform).toBeUndefined();

  const createTouches = (apart: number) => {
    const touches = [-apart, apart].map((pageX) => ({ pageX, pageY: 0 }));
    return { nativeEvent: { ...touches[0], touches } };
  };
  const zoomableView = screen.UNSAFE_getByType(Zoomable).findByType(View);
  fireEvent(zoomableView, 'responderGrant', createTouches(20));
  // The touches move from 40 to 80 apart.
  fireEvent(zoomableView, 'responderMove', createTouches(40));
  expect(getStyle().transform === fullResolutionStyle.transform).toBe(sharp);
});

test('closes if the visible picture is removed', () => {
  const onClose = jest.fn();
  const media = ['1', '2', '3'].map((id) => ({ id, uri: `https://lumora.example/${id}.png` }));
  render(<MediaViewer visible initialIndex={1} media={media} onClose={onClose} />);
  // Item 2 moves from index 1 to 0 and is found again by its id.
  screen.rerender(<MediaViewer visible initialIndex={0} media={media.slice(1)} onClose={onClose} />);
  expect(onClose).not.toHaveBeenCalled();
  // Now only item 3 is left, so the lookup of item 2 fails.
  screen.rerender(<MediaViewer visible initialIndex={-1} media={media.slice(2)} onClose={onClose} />);
  expect(onClose).toHaveBeenCalledTimes(1);
});
