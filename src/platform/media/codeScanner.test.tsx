import { render } from '@testing-library/react-native';
import type { CameraView } from 'expo-camera';

import { CodeCamera } from './codeScanner';

type View = React.ComponentProps<typeof CameraView>;

const mockView = jest.fn((_view: View) => null);
jest.mock('expo-camera', () => ({ Camera: {}, CameraView: (view: View) => mockView(view) }));

test.each([
  ['in its own words', { type: 'qr', data: '13800000001', raw: 'tel:13800000001' }, 'tel:13800000001'],
  [
    'as the phone reads it where its signs are of another kind',
    { type: 'qr', data: '你好', raw: '\uFFFD\uFFFD' },
    '你好',
  ],
  ['as an iPhone tells it', { type: 'qr', data: 'lumora://friend/1' }, 'lumora://friend/1'],
  ['as the phone reads it on goods', { type: 'ean13', data: '6901234567892', raw: '901234567892' }, '6901234567892'],
])('a code arrives %s', (_what, code, text) => {
  const onRead = jest.fn();
  render(<CodeCamera torch={false} onRead={onRead} onBegin={() => {}} onUnavailable={() => {}} />);
  mockView.mock.lastCall![0].onBarcodeScanned!(code as Parameters<NonNullable<View['onBarcodeScanned']>>[0]);
  expect(onRead).toHaveBeenCalledWith(text);
});
