/*
 * Keeps the shop switches and speaker settings in memory by owner; `choose` lays new values over
 * the earlier ones, so a caller passes just what changes and the rest stays.
 */
import type { MerchantAccount } from '../../src/api/account/merchant';
import type { CloudSpeakerSettings } from '../../src/api/account/shopSettings';

interface Choices extends Pick<MerchantAccount, 'is_open' | 'universal_exchange_coupon_enabled'> {
  speaker?: CloudSpeakerSettings;
}

/** What merchants set for their shops without asking anybody. */
export class ShopChoices {
  private readonly byOwner = new Map<string | undefined, Choices>();

  of = (owner: string | undefined): Choices => this.byOwner.get(owner) ?? {};

  choose(owner: string, choices: Choices): void {
    this.byOwner.set(owner, { ...this.of(owner), ...choices });
  }
}
