import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

/** Calls back each time the network returns, until the returned function is called. */
export function onNetworkBack(listener: () => void): () => void {
  let connected = true;
  const take = (now = true) => {
    if (now && !connected) listener();
    connected = now;
  };
  const subscription = addNetworkStateListener(({ isConnected }) => take(isConnected));
  void getNetworkStateAsync().then(
    ({ isConnected = true }) => (connected = isConnected),
    () => {},
  );
  return () => subscription.remove();
}
