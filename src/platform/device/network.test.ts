/*
 * Feeds network states through a mocked expo-network and counts the calls that reach a subscriber.
 * Both tests share `mockPhone` and the state inside `./network`. So a phone that breaks in the
 * first test stays broken in the second.
 */
import { onNetworkReconnect } from './network';

/** Imitates a bug of iPhones: once the last listener is removed, the phone never calls any listener again. */
const mockPhone = { listeners: new Set<(state: object) => void>(), isBroken: false };

jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: (listener: (state: object) => void) => {
    mockPhone.listeners.add(listener);
    return {
      remove: () => {
        mockPhone.listeners.delete(listener);
        mockPhone.isBroken ||= mockPhone.listeners.size === 0;
      },
    };
  },
}));

const reportNetwork = (isConnected: boolean, type?: string) => {
  if (!mockPhone.isBroken) for (const listener of mockPhone.listeners) listener({ isConnected, type });
};

test('after one screen was closed, the next one still notices that the network is back', () => {
  const onBack = jest.fn();
  for (const times of [1, 2, 3]) {
    const stop = onNetworkReconnect(onBack);
    // Only the step from false to true counts, so each round adds one call.
    reportNetwork(false);
    reportNetwork(true);
    reportNetwork(true);
    stop();
    expect(onBack).toHaveBeenCalledTimes(times);
  }
});

test('reports a new connection when the phone changes from Wi-Fi to mobile data', () => {
  const onBack = jest.fn();
  const stop = onNetworkReconnect(onBack);
  // The first WIFI only sets the type, because earlier reports had none. The step to CELLULAR
  // makes the one call.
  for (const type of ['WIFI', 'WIFI', 'CELLULAR', 'CELLULAR']) reportNetwork(true, type);
  stop();
  expect(onBack).toHaveBeenCalledTimes(1);
});
