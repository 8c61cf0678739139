/*
 * Checks when `Picture` replaces its `BaseImage`, since a new instance is how it loads again. Fake
 * timers drive the delays, and the mocked network module keeps the listener so that a test can
 * call it.
 */
import { act, render, screen } from '@testing-library/react-native';

import { BaseImage } from './BaseImage';
import { Picture } from './Picture';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use this variable only because of
 * the `mock` prefix.
 */
let mockReconnect: () => void;
jest.mock('../../platform/device/network', () => ({
  onNetworkReconnect: (listener: () => void) => {
    mockReconnect = listener;
    return () => {};
  },
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Returns the mounted image. A new one means that the image is loaded again. */
const getImage = () => screen.UNSAFE_getByType(BaseImage);
const failToLoad = () => act(() => getImage().props.onError());
const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));

test('loads an image again after a failure: three times, and when the network is back', () => {
  render(<Picture uri="https://lumora.example/1.png" />);
  for (const seconds of [4, 8, 16]) {
    const image = getImage();
    failToLoad();
    wait(seconds - 1);
    expect(getImage()).toBe(image);
    wait(1);
    expect(getImage()).not.toBe(image);
  }
  // A fourth failure has no delay left, so no timer starts and only the reconnect mounts a new
  // image.
  const image = getImage();
  failToLoad();
  wait(1000);
  expect(getImage()).toBe(image);
  act(() => mockReconnect());
  expect(getImage()).not.toBe(image);
});

test('keeps a visible image if a higher resolution of it fails to load', () => {
  render(<Picture uri="https://lumora.example/1.png" />);
  const image = getImage();
  // Once this address has loaded, `Picture` records no failure for it, so no retry is scheduled.
  act(() => image.props.onLoad({ width: 750, height: 6000 }));
  failToLoad();
  wait(1000);
  expect(getImage()).toBe(image);
});
