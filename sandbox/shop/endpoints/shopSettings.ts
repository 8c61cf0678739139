/*
 * Lets merchants read their shop settings and ask for changes, which wait in `ShopChangeRequests`
 * until an event on the control page decides on them. The review then calls the listener
 * registered here, which tells the merchant by a chat notice. Approved values show up the next
 * time the settings are read, since each answer is computed afresh.
 */
import type { ShopSettings } from '../../../src/api/account/shopSettings';
import { Chat } from '../../chat/Chat';
import { sendNotice } from '../../chat/notices';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { findShopByOwner } from '../../shops/shopList';
import { CHANGE_LABELS, ShopChangeRequests, type ChangeKind } from '../ShopChangeRequests';

/** The path to which merchants send each kind of change request. */
const PATHS: [ChangeKind, string][] = [
  ['shop_setting', '/user/buz/shop-settings/apply'],
  ['merchant_info_change', '/user/buz/merchant-info-change/apply'],
  ['offline_profit_ratio', '/user/buz/offline-profit-ratio/apply'],
];

/** Adds the endpoints for the settings of a shop, and for requests to change them. */
export function addShopSettingsEndpoints(server: LocalServer): void {
  const changeRequests = server.getState(ShopChangeRequests);
  const chat = server.getState(Chat);

  const settingsOf = (user: User): ShopSettings => {
    const owned = findShopByOwner(user.profile.uuid);
    const shop = owned && changeRequests.withApprovedChanges(owned);
    // Counts requests by the year in which they were sent, whatever became of them, so pending and
    // rejected ones count too.
    const thisYear = changeRequests
      .findByUser(user, 'offline_profit_ratio')
      .filter(({ at }) => at.getFullYear() === new Date().getFullYear());
    // The approved fields are spread last, so they replace the defaults above them. A null in an
    // approved `shop_setting` request replaces its default as well and so clears the setting.
    return {
      store_avatar: shop?.row.image ?? null,
      store_cover_image: shop?.detail.storefront_photos?.[0] ?? null,
      business_hours: shop ? '周一至周日 09:00-22:00' : null,
      description: null,
      announcement: null,
      support_pickup: true,
      // The server sends these numbers as text, or null if the shop never set them.
      min_order_amount: shop ? '20.00' : null,
      delivery_radius_km: shop ? '3.0' : null,
      offline_profit_ratio: shop?.row.offline_profit_ratio ?? null,
      offline_profit_change_count_this_year: thisYear.length,
      ...changeRequests.getApprovedFields(user.profile.uuid),
    };
  };

  server.addEndpoint<'getShopSettings'>(
    'GET /user/buz/shop-settings',
    requireSignIn(({ user }) => (user.isMerchant ? ok(settingsOf(user)) : refuse('您还不是商家'))),
  );

  // Each kind gets a pair of endpoints under its path: GET asks whether a request is pending, POST
  // sends one.
  for (const [kind, path] of PATHS) {
    server.addEndpoint<
      'getShopSettingsApplyStatus' | 'getMerchantInfoChangeApplyStatus' | 'getOfflineProfitRatioApplyStatus'
    >(
      `GET ${path}/status`,
      requireSignIn(({ user }) => ok({ hasPending: changeRequests.hasPending(user, kind) })),
    );

    server.addEndpoint<'submitShopSettingsApply' | 'submitMerchantInfoChangeApply' | 'submitOfflineProfitRatioApply'>(
      `POST ${path}`,
      requireSignIn(({ user, body }) => {
        // Holds each user to one pending request per kind. A waiting `shop_setting` request
        // doesn't block one for `offline_profit_ratio`.
        if (changeRequests.hasPending(user, kind)) return refuse(`您有待审核的${CHANGE_LABELS[kind]}申请`);
        changeRequests.submit(kind, user, body);
        return okWithMessage('已提交，请等待审核');
      }),
    );
  }

  // Registered once for all kinds. The status is already set when the listener runs, so an
  // approved `shop_setting` gives the title 店铺设置申请已通过审核.
  changeRequests.onReview(({ kind, user, status }) =>
    sendNotice(chat, {
      from: 'vaxo_buz',
      to: user.profile.uuid,
      title: `${CHANGE_LABELS[kind]}申请${status === 'approved' ? '已通过审核' : '未通过审核'}`,
      about: { type: `${kind}_audit` },
    }),
  );
  // Decides on the newest pending request of any merchant and any kind; without one, nothing
  // happens.
  server.addEvent('商家和代理', '最新的店铺变更申请通过', () => changeRequests.reviewNewest('approved'));
  server.addEvent('商家和代理', '最新的店铺变更申请被拒绝', () => changeRequests.reviewNewest('rejected'));
}
