/*
 * Tells a signed-in person whether they are a merchant, and lists the dividend pools of their
 * region.
 */
import type { DividendRightRegionPool } from '../../src/api/account/dividends';
import { signedIn, type Platform } from '../core/Platform';
import { ok } from '../core/replies';

/** What the platform knows of those who run a shop. */
export function merchant(platform: Platform): void {
  // Comparing with `true` turns a missing flag into `false`.
  platform.on(
    'GET /user/buz/merchant-status',
    signedIn(({ person }) => ok({ isMerchant: person.isMerchant === true })),
  );

  platform.on(
    'GET /user/buz/dividend-right/region-pools',
    signedIn(({ person }) => {
      // Merchants get one fixed pool; for others, the list is empty and the total 0.
      const list: DividendRightRegionPool[] = person.isMerchant
        ? [{ id: 1, name: '观山湖区', poolAmount: 186420.5 }]
        : [];
      return ok({ list, total: list.length });
    }),
  );
}
