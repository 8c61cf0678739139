import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

const listeners = new Set<() => void>();
let connected = true;
let networkType: string | undefined;
let isWatching = false;

/**
 * Starts to watch the phone's network. Never stops, because `isOffline` is also called while there are no listeners.
 */
function startWatching(): void {
  if (isWatching) return;
  isWatching = true;
  addNetworkStateListener(({ isConnected = true, type }) => {
    const isBack = isConnected && (!connected || (networkType !== undefined && type !== networkType));
    connected = isConnected;
    networkType = type;
    if (isBack) for (const listener of listeners) listener();
  });
  void getNetworkStateAsync().then(
    ({ isConnected = true, type }) => {
      connected = isConnected;
      networkType = type;
    },
    () => {},
  );
}

/** Whether the phone reports that it has no network. `false` doesn't guarantee that the connection works. */
export const isOffline = (): boolean => !connected;

/**
 * Calls `listener` when the network returns, or when the phone changes to another network, such as from Wi-Fi to mobile
 * data. The returned function unsubscribes.
 */
export function onNetworkReconnect(listener: () => void): () => void {
  startWatching();
  // Wrap the listener in a new function, so that the same listener can be added twice.
  const ownListener = () => listener();
  listeners.add(ownListener);
  return () => void listeners.delete(ownListener);
}
