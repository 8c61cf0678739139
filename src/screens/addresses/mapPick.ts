import type { ShippingAddress } from '../../api/account/addresses';
import type { MapPickerResult } from '../../services/location/mapPickerResult';

type Region = Pick<ShippingAddress, 'province' | 'city' | 'district'>;

const ENDINGS = { province: /^(?:省|自治区|市)/, city: /^(?:市|州|盟)/, district: /^(?:区|县|旗)/ } as const;
/** Behind such a name, the sign of an ending belongs to the street, as in 县前街. */
const HAS_ENDING = /(?:[省市区县旗盟]|自治州)$/;

/** What an address says besides its region, which has fields of its own. */
function detailOf({ address, ...region }: MapPickerResult): string {
  let rest = address;
  for (const level of ['province', 'city', 'district'] as const) {
    const name = region[level];
    if (!name || !rest.startsWith(name)) continue;
    const after = rest.slice(name.length);
    rest = (HAS_ENDING.test(name) ? after : after.replace(ENDINGS[level], '')).trim();
  }
  return rest || address;
}

/** Region names that were found, over those before. A new province or city leaves none of the old finer names. */
export function renewRegion(before: Region, found: Partial<Region>): Region {
  const province = found.province || before.province;
  const city = found.city || (province === before.province ? before.city : '');
  const district = found.district || (province === before.province && city === before.city ? before.district : '');
  return { province, city, district };
}

/** A place from the map, as the form's fields. */
export function addressFieldsOf(picked: MapPickerResult, before: Region) {
  const { latitude, longitude } = picked;
  return {
    ...renewRegion(before, picked),
    latitude,
    longitude,
    ...(picked.address && { detail_address: detailOf(picked) }),
  };
}
