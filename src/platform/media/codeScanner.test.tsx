/*
 * Tests the two parts of the scanner against a mocked camera: which text of a code it returns, and
 * when the permission hook asks or opens the phone's settings. The permission cases share
 * `mockAndroid`, which imitates a user who refuses every question, and count its questions at
 * mount and after a press.
 */
import { act, render, renderHook } from '@testing-library/react-native';
import type { CameraView } from 'expo-camera';
import { Linking, NativeModules, Platform } from 'react-native';

import { CodeScanner, useRequestCameraPermission } from './codeScanner';

type View = React.ComponentProps<typeof CameraView>;

const mockView = jest.fn((_view: View) => null);
jest.mock('expo-camera', () => ({
  Camera: {
    // `codeScanner` takes these functions while it is imported, before `mockAndroid` has a value.
    // So they may only read it when called.
    getCameraPermissionsAsync: async () => mockAndroid.look(),
    requestCameraPermissionsAsync: async () => mockAndroid.ask(),
  },
  CameraView: (view: View) => mockView(view),
}));

/** Imitates Android, which takes the second refusal as final. Expo only knows the results of its own requests. */
const mockAndroid = {
  isGranted: false,
  refusals: 0,
  questions: 0,
  expo: { hasAsked: false, isBlocked: false },
  look() {
    const { isGranted, expo } = mockAndroid;
    const status = isGranted ? 'granted' : expo.hasAsked ? 'denied' : 'undetermined';
    return { status, granted: isGranted, canAskAgain: !expo.isBlocked };
  },
  ask() {
    if (mockAndroid.refusals < 2) {
      mockAndroid.questions += 1;
      mockAndroid.refusals += 1;
    }
    // One refusal still allows another question; after the second, Expo reports the permission as
    // blocked.
    mockAndroid.expo = { hasAsked: true, isBlocked: mockAndroid.refusals !== 1 };
    return mockAndroid.look();
  },
};

test.each([
  ['QR code', { type: 'qr', data: '13800000001', raw: 'tel:13800000001' }, 'tel:13800000001'],
  ['QR code with another character encoding', { type: 'qr', data: '你好', raw: '\uFFFD\uFFFD' }, '你好'],
  ['QR code on an iPhone', { type: 'qr', data: 'lumora://friend/1' }, 'lumora://friend/1'],
  ['barcode of a product', { type: 'ean13', data: '6901234567892', raw: '901234567892' }, '6901234567892'],
])('returns the full text of a scanned code: %s', (_what, code, text) => {
  const onRead = jest.fn();
  render(<CodeScanner torch={false} onRead={onRead} onStart={() => {}} onUnavailable={() => {}} />);
  // Calls the handler directly, as the camera would after reading a code.
  mockView.mock.lastCall![0].onBarcodeScanned!(code as Parameters<NonNullable<View['onBarcodeScanned']>>[0]);
  expect(onRead).toHaveBeenCalledWith(text);
});

afterEach(() => jest.useRealTimers());

const ASKED = { hasAsked: true, isBlocked: false };

// The numbers are the questions at mount, the questions after the press, and how often the
// settings open. In the last case, Expo still believes that it may ask, but Android shows no
// question.
test.each([
  ['never asked before', { expo: { hasAsked: false, isBlocked: false } }, 1, 1, 0],
  ['allowed only once before', { expo: ASKED }, 1, 1, 0],
  ['refused once', { expo: ASKED, refusals: 1 }, 0, 1, 0],
  ['refused for good', { expo: { hasAsked: true, isBlocked: true }, refusals: 2 }, 0, 0, 1],
  ['withdrawn in the settings', { expo: ASKED, refusals: 2 }, 0, 0, 1],
])(
  "opens the phone's settings only if Android no longer asks for the camera permission: %s",
  async (_who, before, questionsAtOnce, questionsAtPress, settings) => {
    jest.useFakeTimers();
    jest.replaceProperty(Platform, 'OS', 'android');
    NativeModules.PermissionsAndroid = {
      // Android answers yes only between the first and the second refusal.
      shouldShowRequestPermissionRationale: async () => mockAndroid.refusals === 1,
    };
    const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
    openSettings.mockClear();
    // Resets the counts first, because some cases leave out `refusals`.
    Object.assign(mockAndroid, { refusals: 0, questions: 0 }, before);
    const { result } = renderHook(useRequestCameraPermission);
    const settle = () => act(() => jest.advanceTimersByTimeAsync(1000));
    await settle();
    expect(mockAndroid.questions).toBe(questionsAtOnce);
    // From here on, only questions caused by the press count.
    mockAndroid.questions = 0;
    result.current.request();
    await settle();
    expect([mockAndroid.questions, openSettings.mock.calls.length]).toEqual([questionsAtPress, settings]);
  },
);
