import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

const listeners = new Set<() => void>();
let connected = true;
let network: string | undefined;
let watches = false;

/** For the rest of the run: `isOffline` is also asked while nobody waits for the network. */
function watch(): void {
  if (watches) return;
  watches = true;
  addNetworkStateListener(({ isConnected = true, type }) => {
    const isBack = isConnected && (!connected || (network !== undefined && type !== network));
    connected = isConnected;
    network = type;
    if (isBack) for (const listener of listeners) listener();
  });
  void getNetworkStateAsync().then(
    ({ isConnected = true, type }) => {
      connected = isConnected;
      network = type;
    },
    () => {},
  );
}

/** Whether the phone has told that it has no network. A line may also be dead without its knowing. */
export const isOffline = (): boolean => !connected;

/**
 * Calls back each time the network returns, or another takes its place, as when somebody leaves their Wi-Fi, until the
 * returned function is called.
 */
export function onNetworkBack(listener: () => void): () => void {
  watch();
  // Each call counts for itself.
  const own = () => listener();
  listeners.add(own);
  return () => void listeners.delete(own);
}
