import type { MapPickerResult } from './mapPickerResult';
import { textOf, type RegeoReply } from './mapService';

/** What a reverse geocode tells, in the words that the app shows and searches by. */
export interface RegeoFields {
  city: string;
  precise: string;
  provinceStr: string;
  districtStr: string;
}

const UNNAMED_PLACE = '当前精确位置';

/** `province`, `city` … `street number`, as far as the reply has them. */
export function addressParts(
  reply: RegeoReply,
): Record<'province' | 'city' | 'district' | 'township' | 'street' | 'number', string> {
  const { province, city, district, township, street, streetNumber } = reply.regeocode?.addressComponent ?? {};
  return {
    province: textOf(province),
    city: textOf(city),
    district: textOf(district),
    township: textOf(township),
    // The map names it beside the number.
    street: textOf(street) || textOf(streetNumber?.street),
    number: textOf(streetNumber?.number),
  };
}

/** The map tells no city of a municipality, which is its own province, nor of 仙桃市, which lies right under one. */
export const cityOf = ({
  province = '',
  city,
  district = '',
}: Pick<MapPickerResult, 'province' | 'city' | 'district'>) =>
  city || (/(?:省|自治区)$/.test(province) ? district : province);

export function parseAmapRegeoToFields(reply: RegeoReply | null | undefined, fallbackCity: string): RegeoFields | null {
  if (reply?.status !== '1' || !reply.regeocode) return null;
  const parts = addressParts(reply);
  return {
    city: cityOf(parts) || parts.province || fallbackCity,
    precise:
      parts.district + parts.township ||
      textOf(reply.regeocode.formatted_address) ||
      Object.values(parts).join('') ||
      UNNAMED_PLACE,
    provinceStr: parts.province,
    districtStr: parts.district,
  };
}
