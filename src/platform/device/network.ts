import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

const listeners = new Set<() => void>();
let connected = true;
let networkType: string | undefined;
let isWatching = false;

/** Watches the phone's network for ever: once the last listener is removed, iPhones never call any listener again. */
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
