import type { ShippingAddress } from '../../api/account/addresses';
import type { MapPickerResult } from '../../services/location/mapPickerResult';

type Region = Pick<ShippingAddress, 'province' | 'city' | 'district'>;

const REGION_ENDINGS = { province: /^(?:省|自治区|市)/, city: /^(?:市|州|盟)/, district: /^(?:区|县|旗)/ } as const;
/** A region name that already has its ending, such as 南明区. A 县 after it then belongs to the street, as in 县前街. */
const HAS_ENDING = /(?:[省市区县旗盟]|自治州)$/;

/** Returns the address without its region, which has its own form fields: 贵州省贵阳市中华南路1号 becomes 中华南路1号. */
function removeRegion({ address, ...region }: MapPickerResult): string {
  let rest = address;
  for (const level of ['province', 'city', 'district'] as const) {
    const name = region[level];
    if (!name || !rest.startsWith(name)) continue;
    const after = rest.slice(name.length);
    rest = (HAS_ENDING.test(name) ? after : after.replace(REGION_ENDINGS[level], '')).trim();
  }
  return rest || address;
}

/**
 * Replaces region names with the ones that were found. If the province or city has changed, the old names of the
 * smaller regions are removed.
 */
export function mergeRegion(before: Region, found: Partial<Region>): Region {
  const province = found.province || before.province;
  const city = found.city || (province === before.province ? before.city : '');
  const district = found.district || (province === before.province && city === before.city ? before.district : '');
  return { province, city, district };
}

/** Converts a place from the map to form fields. If the map returns no address, the user's own street text stays. */
export function toAddressFields(picked: MapPickerResult, before: Region) {
  const { latitude, longitude } = picked;
  return {
    ...mergeRegion(before, picked),
    latitude,
    longitude,
    ...(picked.address && { detail_address: removeRegion(picked) }),
  };
}
