import type { ShippingAddress } from '../../api/account/addresses';

type Place = Pick<ShippingAddress, 'province' | 'city' | 'district' | 'detail_address'>;

/** "贵州省 贵阳市 南明区 中华南路1号", as far as it is known. */
export const formatAddressLine = ({ province, city, district, detail_address }: Partial<Place>): string =>
  [province, city, district, detail_address].filter(Boolean).join(' ').trim();

/** Whom a parcel goes to, as orders want it. */
export const receiverOf = (address: ShippingAddress) => ({
  receiver_name: address.receiver_name,
  receiver_phone: address.mobile,
  receiver_address: formatAddressLine(address),
});
