const SUFFIX = /(?:自治县|自治旗|林区|特区|新区|区|县|市)$/;

const plain = (name = '') => name.replace(/\s/g, '');
const stem = (name: string) => name.replace(SUFFIX, '');

/** The platform's area that a district name stands for, also where only one of the two says 区 or 县. */
export function matchDistrictToAreaId(areas: { id: number; name?: string }[], district: string): number | null {
  const wanted = plain(district);
  const exact = wanted && areas.find((area) => plain(area.name) === wanted);
  if (exact) return exact.id;
  const wantedStem = stem(wanted);
  const alike = wantedStem && areas.find((area) => stem(plain(area.name)) === wantedStem);
  return alike ? alike.id : null;
}
