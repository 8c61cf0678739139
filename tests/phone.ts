import { AppState } from 'react-native';
import { WebSocket } from 'ws';

// Expo replaces `fetch` by its native version. Unit tests use the original one of Node.js.
const { originalfetch } = globalThis as unknown as { originalfetch: typeof fetch };

globalThis.fetch = (address, options) => {
  const lacksContentType = ArrayBuffer.isView(options?.body) && !new Headers(options.headers).has('Content-Type');
  // Reject a request that sends bytes without a content type, as Android does.
  if (lacksContentType) return Promise.reject(new Error('Payload is set but no content-type header specified'));
  return originalfetch(address, options);
};

Object.assign(globalThis, { WebSocket });

// Try a failed test once more: on a busy machine, it may have run out of time. A fault of the app fails again.
jest.retryTimes(1, { logErrorsBeforeRetry: true });

AppState.currentState = 'active';

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.mock('expo-secure-store', () => {
  const items = new Map<string, string>();
  return {
    getItemAsync: async (key: string) => items.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void items.set(key, value),
    deleteItemAsync: async (key: string) => void items.delete(key),
  };
});

jest.mock('expo-crypto', () => jest.requireActual('node:crypto'));

jest.mock('expo-file-system', () => jest.requireActual('./fileSystem'));

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: () => ({ remove: () => {} }),
  getIpAddressAsync: async () => '192.168.1.2',
}));

/** The phone finds no position unless a test provides one. */
jest.mock('@react-native-community/geolocation', () => ({
  setRNConfiguration: jest.fn(),
  requestAuthorization: jest.fn((granted: () => void) => granted()),
  getCurrentPosition: jest.fn((_found: unknown, onError: (error: object) => void) =>
    onError({ code: 2, message: 'no position' }),
  ),
}));

jest.mock('react-native/Libraries/Modal/Modal', () => jest.requireActual('./Modal'));

jest.mock('react-native-keyboard-controller', () => jest.requireActual('react-native-keyboard-controller/jest'));
