import type { MapPickerResult } from './mapPickerResult';
import { readMapText, type RegeoReply } from './mapService';

/** The address that the map service has found for a position. `precise` is the name that the app shows. */
export interface RegeoFields {
  city: string;
  precise: string;
  provinceStr: string;
  districtStr: string;
}

const UNNAMED_PLACE = '当前精确位置';

/** Returns the parts of an address. A part is empty if the map service didn't send it. */
export function readAddressParts(
  response: RegeoReply,
): Record<'province' | 'city' | 'district' | 'township' | 'street' | 'number', string> {
  const { province, city, district, township, street, streetNumber } = response.regeocode?.addressComponent ?? {};
  return {
    province: readMapText(province),
    city: readMapText(city),
    district: readMapText(district),
    township: readMapText(township),
    // The map service may send the street only together with the house number.
    street: readMapText(street) || readMapText(streetNumber?.street),
    number: readMapText(streetNumber?.number),
  };
}

/**
 * Returns the city of an address. For municipalities such as 北京市, which are provinces as well, the map service sends no
 * city. For cities such as 仙桃市, which belong directly to a province, it sends the city's name as the district.
 */
export const inferCity = ({
  province = '',
  city,
  district = '',
}: Pick<MapPickerResult, 'province' | 'city' | 'district'>) =>
  city || (/(?:省|自治区)$/.test(province) ? district : province);

/** Returns the address from a response of the map service, or null if the request failed. */
export function parseAmapRegeoToFields(
  response: RegeoReply | null | undefined,
  fallbackCity: string,
): RegeoFields | null {
  if (response?.status !== '1' || !response.regeocode) return null;
  const parts = readAddressParts(response);
  return {
    city: inferCity(parts) || parts.province || fallbackCity,
    precise:
      parts.district + parts.township ||
      readMapText(response.regeocode.formatted_address) ||
      Object.values(parts).join('') ||
      UNNAMED_PLACE,
    provinceStr: parts.province,
    districtStr: parts.district,
  };
}
