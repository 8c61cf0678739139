import { AppState } from 'react-native';
import { WebSocket } from 'ws';

// The phone fetches natively; here Node.js does, as it did before the phone's runtime took its place.
const { originalfetch } = globalThis as unknown as { originalfetch: typeof fetch };

globalThis.fetch = (address, options) => {
  const isUnnamed = ArrayBuffer.isView(options?.body) && !new Headers(options.headers).has('Content-Type');
  // As Android does.
  if (isUnnamed) return Promise.reject(new Error('Payload is set but no content-type header specified'));
  return originalfetch(address, options);
};

Object.assign(globalThis, { WebSocket });

// As with the journeys: what waits its turn on a busy machine is no fault of the app; what fails again is.
jest.retryTimes(1, { logErrorsBeforeRetry: true });

// People look at the app.
AppState.currentState = 'active';

/** Stands in for the phone's storage, which jest has none of. */
jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.mock('expo-secure-store', () => {
  const kept = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => kept.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void kept.set(key, value),
    deleteItemAsync: async (key: string) => void kept.delete(key),
  };
});

jest.mock('expo-crypto', () => jest.requireActual('node:crypto'));

jest.mock('expo-file-system', () => jest.requireActual('./fileSystem'));

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

/** Its line is never broken. */
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: () => ({ remove: () => {} }),
  getIpAddressAsync: async () => '192.168.1.2',
}));

/** A phone that is nowhere until a test puts it somewhere. */
jest.mock('@react-native-community/geolocation', () => ({
  setRNConfiguration: jest.fn(),
  requestAuthorization: jest.fn((granted: () => void) => granted()),
  getCurrentPosition: jest.fn((_found: unknown, failed: (error: object) => void) =>
    failed({ code: 2, message: 'no position' }),
  ),
}));

jest.mock('react-native/Libraries/Modal/Modal', () => jest.requireActual('./Modal'));

jest.mock('react-native-keyboard-controller', () => jest.requireActual('react-native-keyboard-controller/jest'));
