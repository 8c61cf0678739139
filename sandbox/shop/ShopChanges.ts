import type { MerchantInfoChange, ShopSettings } from '../../src/api/account/shopSettings';
import type { Person } from '../core/people';
import type { Shop } from '../shops/shopList';

/** What merchants may ask for, by the name that the notice of its review begins with. */
export const CHANGES = {
  shop_setting: '店铺设置',
  merchant_info_change: '店铺信息变更',
  offline_profit_ratio: '线下订单积分比',
} as const;

export type ChangeKind = keyof typeof CHANGES;

type ShopForm = Partial<MerchantInfoChange & ShopSettings>;

export interface ShopChange {
  kind: ChangeKind;
  person: Person;
  /** The fields that are to change; null leaves one as it is. */
  form: ShopForm;
  at: Date;
  status: 'pending' | 'approved' | 'rejected';
}

/** Without the fields that were left empty. */
const filled = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => (value ?? null) !== null)) as {
    [Name in keyof Fields]?: NonNullable<Fields[Name]>;
  };

/** What merchants have asked to change of their shops. Nothing holds before the staff approve it. */
export class ShopChanges {
  /** Oldest first. */
  readonly all: ShopChange[] = [];
  private readonly listeners: ((change: ShopChange) => void)[] = [];

  ask(kind: ChangeKind, person: Person, form: ShopForm): void {
    this.all.push({ kind, person, form, at: new Date(), status: 'pending' });
  }

  of = (person: Person, kind: ChangeKind) => this.all.filter((each) => each.person === person && each.kind === kind);

  isWaiting = (person: Person, kind: ChangeKind) => this.of(person, kind).some(({ status }) => status === 'pending');

  /** Every field that was changed, as it stands now. */
  inForce = (owner: string | undefined): ShopForm =>
    Object.assign(
      {},
      ...this.all
        .filter(({ status, person }) => status === 'approved' && person.profile.uuid === owner)
        .map(({ form }) => filled(form)),
    );

  /** The shop as it stands now, which may have opened under another name and with other points. */
  present(shop: Shop): Shop {
    const { store_name, store_avatar, store_address, contact_phone, offline_profit_ratio, ...changed } = this.inForce(
      shop.detail.owner_uuid,
    );
    const point = filled({ latitude: changed.latitude, longitude: changed.longitude });
    return {
      ...shop,
      ...point,
      row: {
        ...shop.row,
        ...filled({ name: store_name, image: store_avatar, address: store_address, offline_profit_ratio }),
      },
      detail: {
        ...shop.detail,
        ...filled({ contact_phone, store_address, offline_profit_ratio }),
        ...filled({ store_latitude: point.latitude, store_longitude: point.longitude }),
      },
    };
  }

  reviewNewest(status: 'approved' | 'rejected'): void {
    const change = this.all.findLast((each) => each.status === 'pending');
    if (!change) return;
    change.status = status;
    for (const listener of this.listeners) listener(change);
  }

  onReview(listener: (change: ShopChange) => void): void {
    this.listeners.push(listener);
  }
}
