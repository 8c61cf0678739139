import { onNetworkBack } from '../../device/network';

type Hear = (network: { isConnected: boolean; type: string }) => void;

/** The plugin by which the SDK hears of the phone's network. To another one than before it connects at once. */
export class NetworkMonitor {
  private hear?: Hear;
  private networks = 0;

  readonly addEventListener = (hear: Hear) => {
    this.hear = hear;
    return onNetworkBack(this.renew);
  };

  /** Leaves whatever connection there is for a new one. */
  readonly renew = (): void => this.hear?.({ isConnected: true, type: `${(this.networks += 1)}` });
}
