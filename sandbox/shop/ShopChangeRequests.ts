import type { MerchantInfoChange, ShopSettings } from '../../src/api/account/shopSettings';
import type { User } from '../core/users';
import type { Shop } from '../shops/shopList';

/**
 * The kinds of changes that merchants can request, with their Chinese names. The notice about the result begins with
 * this name.
 */
export const CHANGE_LABELS = {
  shop_setting: '店铺设置',
  merchant_info_change: '店铺信息变更',
  offline_profit_ratio: '线下订单积分比',
} as const;

export type ChangeKind = keyof typeof CHANGE_LABELS;

type ShopForm = Partial<MerchantInfoChange & ShopSettings>;

export interface ShopChangeRequest {
  kind: ChangeKind;
  user: User;
  /** Only the fields that the merchant wants to change. */
  form: ShopForm;
  at: Date;
  status: 'pending' | 'approved' | 'rejected';
}

/** Removes fields that are null or undefined, but keeps empty texts. */
const omitEmptyFields = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => (value ?? null) !== null)) as {
    [Name in keyof Fields]?: NonNullable<Fields[Name]>;
  };

/** Merchants' requests to change their shops. A change has no effect until the staff approve it. */
export class ShopChangeRequests {
  /** Sorted by date, oldest first. */
  readonly all: ShopChangeRequest[] = [];
  private readonly listeners: ((change: ShopChangeRequest) => void)[] = [];

  submit(kind: ChangeKind, user: User, form: ShopForm): void {
    this.all.push({ kind, user, form, at: new Date(), status: 'pending' });
  }

  findByUser = (user: User, kind: ChangeKind) => this.all.filter((each) => each.user === user && each.kind === kind);

  hasPending = (user: User, kind: ChangeKind) => this.findByUser(user, kind).some(({ status }) => status === 'pending');

  /**
   * Returns the current values of all changed fields. An empty value can clear a shop setting, but not the data with
   * which the shop is registered.
   */
  getApprovedFields = (owner: string | undefined): ShopForm =>
    Object.assign(
      {},
      ...this.all
        .filter(({ status, user }) => status === 'approved' && user.profile.uuid === owner)
        .map(({ kind, form }) => (kind === 'shop_setting' ? form : omitEmptyFields(form))),
    );

  /** Returns the shop with its approved changes, such as a new name or other points. */
  withApprovedChanges(shop: Shop): Shop {
    const { store_name, store_avatar, store_address, contact_phone, offline_profit_ratio, ...changed } =
      this.getApprovedFields(shop.detail.owner_uuid);
    const point = omitEmptyFields({ latitude: changed.latitude, longitude: changed.longitude });
    return {
      ...shop,
      ...point,
      row: {
        ...shop.row,
        ...omitEmptyFields({ name: store_name, image: store_avatar, address: store_address, offline_profit_ratio }),
      },
      detail: {
        ...shop.detail,
        ...omitEmptyFields({ contact_phone, store_address, offline_profit_ratio }),
        ...omitEmptyFields({ store_latitude: point.latitude, store_longitude: point.longitude }),
      },
    };
  }

  reviewNewest(status: 'approved' | 'rejected'): void {
    const change = this.all.findLast((each) => each.status === 'pending');
    if (!change) return;
    change.status = status;
    for (const listener of this.listeners) listener(change);
  }

  onReview(listener: (change: ShopChangeRequest) => void): void {
    this.listeners.push(listener);
  }
}
