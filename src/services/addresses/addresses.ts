import type { ShippingAddress } from '../../api/account/addresses';
import { readText } from '../../api/core/fields';

type Place = Pick<ShippingAddress, 'province' | 'city' | 'district' | 'detail_address'>;

/** Returns a text such as "贵州省 贵阳市 南明区 中华南路1号". Leaves out missing parts. */
const joinAddressParts = ({ province, city, district, detail_address }: Partial<Place>): string =>
  [province, city, district, detail_address].map(readText).filter(Boolean).join(' ').trim();

/** Returns an address without line breaks between a number and its unit, such as in "3 栋" (building 3). */
export const addNonBreakingSpaces = (address: unknown): string =>
  readText(address)
    .replace(/(\d) (?=\p{L})/gu, '$1\u00a0')
    .replaceAll('单元', '单\u2060元');

export const formatAddressLine = (address: Partial<Place>): string => addNonBreakingSpaces(joinAddressParts(address));

/** Returns the receiver of a parcel in the format that orders need. */
export const toOrderReceiver = (address: ShippingAddress) => ({
  receiver_name: address.receiver_name,
  receiver_phone: address.mobile,
  receiver_address: joinAddressParts(address),
});
