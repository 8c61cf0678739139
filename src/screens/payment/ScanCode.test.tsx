/*
 * Checks that a code that stays in view opens its link once, even when the app goes to the
 * background and comes back, and that a longer gap between sightings lets it open again. Camera,
 * navigation and session are mocked, and the test moves the clock itself.
 */
import { act, render, waitFor } from '@testing-library/react-native';
import type { CameraView } from 'expo-camera';
import { AppState, Linking, type AppStateStatus } from 'react-native';

import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { ScanCode } from './ScanCode';

type View = React.ComponentProps<typeof CameraView>;

/**
 * Jest hoists the mock factory above this line, so the name needs the "mock" prefix, and the arrow
 * function in CameraView puts off reading the variable until the camera renders.
 */
const mockView = jest.fn((_view: View) => null);
jest.mock('expo-camera', () => ({
  Camera: { getCameraPermissionsAsync: async () => ({ status: 'granted', granted: true }) },
  CameraView: (view: View) => mockView(view),
}));
jest.mock('../../services/navigation/useAppNavigation');
jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/navigation/useParams');
jest.mock('../../services/session/AuthContext');

const MENU = 'https://menu.example/7';

test("doesn't reopen a scanned link when the user returns and the code is still visible", async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAppNavigation).mockReturnValue({} as never);
  jest.mocked(useParams).mockReturnValue({});
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true } as ReturnType<typeof useAuth>);
  const open = jest.spyOn(Linking, 'openURL').mockClear().mockResolvedValue();
  let now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  const setAppState = (state: AppStateStatus) =>
    act(async () => jest.mocked(AppState.addEventListener).mock.calls.forEach(([, listener]) => listener(state)));
  // Takes the callback from the latest render, since an earlier one could hold outdated state.
  const scanCode = () =>
    act(async () => mockView.mock.lastCall![0].onBarcodeScanned!({ type: 'qr', data: MENU } as never));

  render(<ScanCode />);
  await waitFor(() => expect(mockView).toHaveBeenCalled());
  await scanCode();
  expect(open).toHaveBeenCalledTimes(1);
  await setAppState('background');
  now += 60_000;
  await setAppState('active');
  for (let looks = 0; looks < 5; looks += 1) {
    await scanCode();
    now += 1000;
  }
  expect(open).toHaveBeenCalledTimes(1);
  // The last look came 64 s after the first scan. The loop's final 1 s plus these 2 s make a 3 s
  // gap, which must count as a new sighting, unlike the 1 s gaps before it.
  now += 2000;
  await scanCode();
  expect(open).toHaveBeenCalledTimes(2);
});
