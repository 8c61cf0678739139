import type { ShopSettings } from '../../../src/api/account/shopSettings';
import { Chat } from '../../chat/Chat';
import { notify } from '../../chat/notices';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { shopOwnedBy } from '../../shops/shopList';
import { CHANGES, ShopChanges, type ChangeKind } from '../ShopChanges';

/** Where each kind of change is asked for. */
const PATHS: [ChangeKind, string][] = [
  ['shop_setting', '/user/buz/shop-settings/apply'],
  ['merchant_info_change', '/user/buz/merchant-info-change/apply'],
  ['offline_profit_ratio', '/user/buz/offline-profit-ratio/apply'],
];

/** How a shop shows itself, and the way to change it: by application. */
export function shopSettings(platform: Platform): void {
  const changes = platform.of(ShopChanges);
  const chat = platform.of(Chat);

  const settingsOf = (person: Person): ShopSettings => {
    const owned = shopOwnedBy(person.profile.uuid);
    const shop = owned && changes.present(owned);
    const thisYear = changes
      .of(person, 'offline_profit_ratio')
      .filter(({ at }) => at.getFullYear() === new Date().getFullYear());
    return {
      store_avatar: shop?.row.image ?? null,
      store_cover_image: shop?.detail.storefront_photos?.[0] ?? null,
      business_hours: shop ? '周一至周日 10:00-21:30' : null,
      description: null,
      announcement: null,
      support_pickup: true,
      // Decimals are kept as text, and a shop that never set one has none.
      min_order_amount: shop ? '20.00' : null,
      delivery_radius_km: shop ? '3.0' : null,
      offline_profit_ratio: shop?.row.offline_profit_ratio ?? null,
      offline_profit_change_count_this_year: thisYear.length,
      ...changes.inForce(person.profile.uuid),
    };
  };

  platform.on<'getShopSettings'>(
    'GET /user/buz/shop-settings',
    signedIn(({ person }) => (person.isMerchant ? ok(settingsOf(person)) : refuse('您还不是商家'))),
  );

  for (const [kind, path] of PATHS) {
    platform.on<'getShopSettingsApplyStatus' | 'getMerchantInfoChangeApplyStatus' | 'getOfflineProfitRatioApplyStatus'>(
      `GET ${path}/status`,
      signedIn(({ person }) => ok({ hasPending: changes.isWaiting(person, kind) })),
    );

    platform.on<'submitShopSettingsApply' | 'submitMerchantInfoChangeApply' | 'submitOfflineProfitRatioApply'>(
      `POST ${path}`,
      signedIn(({ person, body }) => {
        if (changes.isWaiting(person, kind)) return refuse(`您有待审核的${CHANGES[kind]}申请`);
        changes.ask(kind, person, body);
        return done('已提交，请等待审核');
      }),
    );
  }

  changes.onReview(({ kind, person, status }) =>
    notify(chat, {
      from: 'vaxo_buz',
      to: person.profile.uuid,
      title: `${CHANGES[kind]}申请${status === 'approved' ? '已通过审核' : '未通过审核'}`,
      about: { type: `${kind}_audit` },
    }),
  );
  platform.event('商家和代理', '最新的店铺变更申请通过', () => changes.reviewNewest('approved'));
  platform.event('商家和代理', '最新的店铺变更申请被拒绝', () => changes.reviewNewest('rejected'));
}
