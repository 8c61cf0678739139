/*
 * Checks that useHoldToRecord still explains a refused microphone when the press has ended before
 * the permission answer arrives.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { GestureResponderEvent } from 'react-native';

import { presentAlert } from '../../platform/alerts/alert';
import { requestMicrophonePermission } from '../../platform/media/microphone';
import type { PermissionStatus } from '../../platform/media/permission';
import { useHoldToRecord } from './useHoldToRecord';

jest.mock('../../platform/alerts/alert');
jest.mock('../../platform/media/microphone', () => ({ requestMicrophonePermission: jest.fn() }));
// An empty module is enough, because a refusal makes record return before it reaches
// startRecording.
jest.mock('../../platform/media/sound', () => ({}));

const touch = { nativeEvent: { pageY: 0 } } as GestureResponderEvent;

test('explains why the app needs the microphone if the user refuses it', async () => {
  let answer: (permission: PermissionStatus) => void = () => {};
  // The request stays pending until the test calls answer, which leaves room to end the press
  // first.
  jest.mocked(requestMicrophonePermission).mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const { result } = renderHook(() => useHoldToRecord(() => {}));
  await act(async () => result.current.buttonProps.onResponderGrant!(touch));
  // Sets hasEnded while record awaits the permission. The refusal is handled before hasEnded is
  // looked at again, so the dialog still appears.
  act(() => result.current.buttonProps.onResponderTerminate!(touch));
  await act(async () => answer('denied'));
  expect(presentAlert).toHaveBeenCalledWith('需要麦克风权限', expect.any(String), expect.any(Array), expect.anything());
});
