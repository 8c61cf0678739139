import { onNetworkReconnect } from '../../device/network';

type NetworkListener = (network: { isConnected: boolean; type: string }) => void;

/** The SDK's plugin for network changes. When the reported network type changes, the SDK reconnects at once. */
export class NetworkMonitor {
  private listener?: NetworkListener;
  private networkCount = 0;

  readonly addEventListener = (listener: NetworkListener) => {
    this.listener = listener;
    return onNetworkReconnect(this.reconnect);
  };

  /** Makes the SDK open a new connection, by reporting a new network type. */
  readonly reconnect = (): void => this.listener?.({ isConnected: true, type: `${(this.networkCount += 1)}` });
}
