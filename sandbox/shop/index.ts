import type { MerchantAccount } from '../../src/api/account/merchant';
import { subtractYuan } from '../../src/services/formats/money';
import { Applications } from '../applications/Applications';
import { localTime } from '../core/localTime';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, refuse } from '../core/replies';
import { payLinkOf } from '../payment/payLinks';
import { shopOwnedBy } from '../shops/shopList';
import { ShopLedger } from '../wallet/ShopLedger';
import { deposits } from './deposits';
import { shopSettings } from './endpoints/shopSettings';
import { ShopChanges } from './ShopChanges';
import { ShopChoices } from './ShopChoices';

export { demonstration } from './demonstration';

const DAY = 86_400_000;

/** What the platform knows of those who run a shop, and of the shop itself. */
export function endpoints(platform: Platform): void {
  deposits(platform);
  shopSettings(platform);
  const applications = platform.of(Applications);
  const shopLedger = platform.of(ShopLedger);
  const changes = platform.of(ShopChanges);
  const choices = platform.of(ShopChoices);
  /** How the shop stands with the payment provider, where that was changed by steering. */
  let standing: Standing = () => ({});

  platform.on<'getBuzMerchantStatus'>(
    'GET /user/buz/merchant-status',
    signedIn(({ person }) => ok({ isMerchant: person.isMerchant === true })),
  );

  const accountOf = (person: Person, origin: string): MerchantAccount => {
    const shop = shopOwnedBy(person.profile.uuid);
    // Whoever has just been let in has a name over the door, and nothing else yet.
    if (!shop) return { merchant_id: 0, store_name: applications.shopNameOf(person), is_open: false };
    const { row, detail } = changes.present(shop);
    const { is_open, universal_exchange_coupon_enabled } = choices.of(person.profile.uuid);
    const { coupons, channel } = shopLedger.turnoverOf(shop);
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
      comment_total: 326,
      deposit_amount: 2000,
      offline_static_pay_plate_bound: true,
      offline_static_pay_plate_pay_url: payLinkOf(origin, shop.id),
      offline_static_pay_plate_serial_no: `PL${shop.id}`,
      lianlian_sub_mchid: `4020${shop.id}`,
      tax_free_enabled: true,
      tax_free_end_at: localTime(new Date(Date.now() + 96 * DAY)),
      coupon_balance: shopLedger.balanceOf(shop),
      flow_amount: coupons,
      point_balance: channel,
      order_sales_total: subtractYuan(coupons, -channel),
      is_open: is_open ?? true,
      universal_exchange_coupon_enabled: universal_exchange_coupon_enabled ?? true,
    };
    return { ...account, ...standing(account) };
  };

  platform.on<'getMerchantAccount'>(
    'GET /user/buz/merchant-account',
    signedIn(({ person, headers }) =>
      person.isMerchant ? ok(accountOf(person, `http://${headers.host}`)) : refuse('您还不是商家'),
    ),
  );

  platform.on<'updateMerchantOpenStatus'>(
    'PUT /user/buz/merchant-account/is-open',
    signedIn(({ person, body }) => {
      choices.choose(person.profile.uuid, { is_open: body.is_open === true });
      return done(body.is_open ? '店铺已开始营业' : '店铺已暂停营业');
    }),
  );

  platform.on<'setUniversalExchangeCouponEnabled'>(
    'POST /user/buz/universal-exchange-coupon-enabled',
    signedIn(({ person, body }) => {
      choices.choose(person.profile.uuid, { universal_exchange_coupon_enabled: body.enabled === true });
      return done(body.enabled ? '已开启消费券收款' : '已关闭消费券收款');
    }),
  );

  platform.on<'getCloudSpeakerSettings'>(
    'GET /user/buz/cloud-speaker-settings',
    signedIn(({ person }) => ok(choices.of(person.profile.uuid).speaker ?? null)),
  );
  platform.on<'saveCloudSpeakerSettings'>(
    'POST /user/buz/cloud-speaker-settings',
    signedIn(({ person, body }) => {
      choices.choose(person.profile.uuid, { speaker: body });
      return done('保存成功');
    }),
  );

  for (const [label, next] of STANDINGS) {
    platform.event('店铺收款码', label, () => {
      standing = next;
    });
  }
}

type Standing = (account: MerchantAccount) => Partial<MerchantAccount>;

const STANDINGS: [label: string, standing: Standing][] = [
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
