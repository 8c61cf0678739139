import type { MerchantAccount } from '../../src/api/account/merchant';
import type { CloudSpeakerSettings } from '../../src/api/account/shopSettings';

interface SettingValues extends Pick<MerchantAccount, 'is_open' | 'universal_exchange_coupon_enabled'> {
  speaker?: CloudSpeakerSettings;
}

/** Settings that merchants change without a review, for example to close the shop for a while. */
export class UnreviewedShopSettings {
  private readonly byOwner = new Map<string | undefined, SettingValues>();

  get = (owner: string | undefined): SettingValues => this.byOwner.get(owner) ?? {};

  update(owner: string, values: SettingValues): void {
    this.byOwner.set(owner, { ...this.get(owner), ...values });
  }
}
