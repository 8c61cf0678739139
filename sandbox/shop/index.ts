/*
 * Serves a merchant's account page and the switches on it. An account is put together on every
 * request from the shop's registered data, its approved changes, the settings that need no review,
 * and the ledger. Writes go to the settings alone, so the next read shows them. Events on the
 * control page can finally override the payment code fields, to show how the app copes with
 * unusual accounts.
 */
import type { MerchantAccount } from '../../src/api/account/merchant';
import { subtractYuan } from '../../src/services/formats/money';
import { Applications } from '../applications/Applications';
import { daysAgo, formatDateTime } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, refuse } from '../core/replies';
import type { User } from '../core/users';
import { createPayLink } from '../payment/payLinks';
import { findShopByOwner, getReviewCount } from '../shops/shopList';
import { ShopLedger } from '../wallet/ShopLedger';
import { addDepositEndpoint } from './deposits';
import { addShopSettingsEndpoints } from './endpoints/shopSettings';
import { ShopChangeRequests } from './ShopChangeRequests';
import { UnreviewedShopSettings } from './UnreviewedShopSettings';

export { addDemoData } from './demoData';

/** Adds the endpoints for a merchant's own shop: account, settings and deposit. */
export function addEndpoints(server: LocalServer): void {
  addDepositEndpoint(server);
  addShopSettingsEndpoints(server);
  const applications = server.getState(Applications);
  const shopLedger = server.getState(ShopLedger);
  const changeRequests = server.getState(ShopChangeRequests);
  const shopSettings = server.getState(UnreviewedShopSettings);
  // A negative number of days lies ahead: the end is 96 days from now, at the last second. It is
  // computed once, when the endpoints are added, and stays fixed while the server runs.
  const taxFreeEnd = formatDateTime(daysAgo(-96, '23:59:59'));
  /**
   * Replaces fields of the merchant's account, such as those of the payment code. Events on the control page change it.
   */
  let paymentSetup: PaymentSetup = () => ({});

  server.addEndpoint<'getBuzMerchantStatus'>(
    'GET /user/buz/merchant-status',
    requireSignIn(({ user }) => ok({ isMerchant: user.isMerchant === true })),
  );

  // Builds the account from the outside in: shop, approved changes, settings, turnover, and then
  // the payment setup. Without shop data it returns early, so the setup doesn't apply there.
  const accountOf = (user: User, origin: string): MerchantAccount => {
    const shop = findShopByOwner(user.profile.uuid);
    // A newly approved merchant has the name from the application, but no shop data yet.
    if (!shop) return { merchant_id: 0, store_name: applications.approvedNameOf(user, 'merchant'), is_open: false };
    const { row, detail } = changeRequests.withApprovedChanges(shop);
    // Both are undefined until the merchant sets them and then count as true below. A stored false
    // survives, because `??` replaces only null and undefined.
    const { is_open, universal_exchange_coupon_enabled } = shopSettings.get(user.profile.uuid);
    // The sales total below adds these two by subtracting the negative: coupons of 100 and a
    // channel of 20 give 100 - (-20) = 120.
    const { coupons, channel } = shopLedger.getTurnover(shop);
    const account: MerchantAccount = {
      merchant_id: shop.id,
      store_name: row.name,
      store_avatar: row.image,
      store_address: detail.store_address,
      store_category_id: Number(row.primary_category_id),
      store_certificates: detail.store_certificates?.map(({ name, url }) => ({ name, url: url ?? '' })),
      storefront_photos: detail.storefront_photos,
      interior_photos: detail.interior_photos,
      cashier_photos: detail.cashier_photos,
      contact_phone: detail.contact_phone,
      level_rating: Number(row.rating),
      comment_total: getReviewCount(shop),
      deposit_amount: 2000,
      offline_static_pay_plate_bound: true,
      offline_static_pay_plate_pay_url: createPayLink(origin, shop.id),
      offline_static_pay_plate_serial_no: `PL${shop.id}`,
      lianlian_sub_mchid: `4020${shop.id}`,
      tax_free_enabled: true,
      tax_free_end_at: taxFreeEnd,
      coupon_balance: shopLedger.balanceOf(shop),
      flow_amount: coupons,
      point_balance: channel,
      order_sales_total: subtractYuan(coupons, -channel),
      is_open: is_open ?? true,
      universal_exchange_coupon_enabled: universal_exchange_coupon_enabled ?? true,
    };
    // Spread last, so the setup wins. It receives the finished account and can therefore derive
    // its fields from the real values.
    return { ...account, ...paymentSetup(account) };
  };

  // The origin comes from the request's host header, so the payment link leads to the same host
  // under which the client reached the server.
  server.addEndpoint<'getMerchantAccount'>(
    'GET /user/buz/merchant-account',
    requireSignIn(({ user, headers }) =>
      user.isMerchant ? ok(accountOf(user, `http://${headers.host}`)) : refuse('您还不是商家'),
    ),
  );

  server.addEndpoint<'updateMerchantOpenStatus'>(
    'PUT /user/buz/merchant-account/is-open',
    requireSignIn(({ user, body }) => {
      // Only the boolean true opens the shop. The update is merged, so the coupon switch and the
      // speaker keep their values.
      shopSettings.update(user.profile.uuid, { is_open: body.is_open === true });
      return okWithMessage(body.is_open ? '店铺已开始营业' : '店铺已暂停营业');
    }),
  );

  server.addEndpoint<'setUniversalExchangeCouponEnabled'>(
    'POST /user/buz/universal-exchange-coupon-enabled',
    requireSignIn(({ user, body }) => {
      // Stored next to `is_open` under the same owner, and likewise true only for the boolean.
      shopSettings.update(user.profile.uuid, { universal_exchange_coupon_enabled: body.enabled === true });
      return okWithMessage(body.enabled ? '已开启消费券收款' : '已关闭消费券收款');
    }),
  );

  // Null tells the client that no speaker settings were ever saved.
  server.addEndpoint<'getCloudSpeakerSettings'>(
    'GET /user/buz/cloud-speaker-settings',
    requireSignIn(({ user }) => ok(shopSettings.get(user.profile.uuid).speaker ?? null)),
  );
  server.addEndpoint<'saveCloudSpeakerSettings'>(
    'POST /user/buz/cloud-speaker-settings',
    requireSignIn(({ user, body }) => {
      // Replaces the speaker settings as a whole; fields that the body leaves out are not kept
      // from before.
      shopSettings.update(user.profile.uuid, { speaker: body });
      return okWithMessage('保存成功');
    }),
  );

  // An event swaps the setup for all merchants at once. It takes effect when an account is next
  // read and lasts until another event; the first entry restores the normal state.
  for (const [label, next] of PAYMENT_SETUPS) {
    server.addEvent('店铺收款码', label, () => {
      paymentSetup = next;
    });
  }
}

type PaymentSetup = (account: MerchantAccount) => Partial<MerchantAccount>;

/**
 * Declared below its use, which works because `addEndpoints` runs only after the module has
 * loaded. A setup that returns an empty object changes nothing, while an explicit undefined
 * removes the account's value. The last one turns numbers into text, such as 12.5 into '12.5'.
 */
const PAYMENT_SETUPS: [label: string, standing: PaymentSetup][] = [
  ['收款已开通，码牌已绑定', () => ({})],
  ['收款进件未开通', () => ({ lianlian_sub_mchid: '' })],
  ['码牌未绑定', () => ({ offline_static_pay_plate_bound: 0 })],
  ['没有码牌', () => ({ offline_static_pay_plate_bound: undefined, offline_static_pay_plate_serial_no: undefined })],
  [
    '数字和开关都写成文字',
    ({ coupon_balance, flow_amount, point_balance }) => ({
      offline_static_pay_plate_bound: 'TRUE',
      coupon_balance: String(coupon_balance),
      flow_amount: String(flow_amount),
      point_balance: String(point_balance),
    }),
  ],
];
