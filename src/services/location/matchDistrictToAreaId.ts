const SUFFIX = /(?:自治县|自治旗|林区|特区|新区|区|县|市)$/;

const removeSpaces = (name = '') => name.replace(/\s/g, '');
const removeSuffix = (name: string) => name.replace(SUFFIX, '');

/**
 * Returns the id of the area with this name, or null. The ending may be missing in one of the names: 云岩 matches 云岩区.
 */
export function matchDistrictToAreaId(areas: { id: number; name?: string }[], district: string): number | null {
  const wanted = removeSpaces(district);
  const exact = wanted && areas.find((area) => removeSpaces(area.name) === wanted);
  if (exact) return exact.id;
  const wantedStem = removeSuffix(wanted);
  const alike = wantedStem && areas.find((area) => removeSuffix(removeSpaces(area.name)) === wantedStem);
  return alike ? alike.id : null;
}
