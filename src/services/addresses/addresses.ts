import type { ShippingAddress } from '../../api/account/addresses';
import { readText } from '../../api/core/fields';

type Place = Pick<ShippingAddress, 'province' | 'city' | 'district' | 'detail_address'>;

/** "贵州省 贵阳市 南明区 中华南路1号", as far as it is known. */
const lineOf = ({ province, city, district, detail_address }: Partial<Place>): string =>
  [province, city, district, detail_address].map(readText).filter(Boolean).join(' ').trim();

/** An address for people to read: numbers stay on the line of what they count, as in "3 栋" and "2 单元". */
export const readableAddress = (address: unknown): string =>
  readText(address)
    .replace(/(\d) (?=\p{L})/gu, '$1\u00a0')
    .replaceAll('单元', '单\u2060元');

export const formatAddressLine = (address: Partial<Place>): string => readableAddress(lineOf(address));

/** Whom a parcel goes to, as orders want it. */
export const receiverOf = (address: ShippingAddress) => ({
  receiver_name: address.receiver_name,
  receiver_phone: address.mobile,
  receiver_address: lineOf(address),
});
