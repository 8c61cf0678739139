import { getAmapKey } from '../../../config/amap';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { geocode, parsePosition, readMapText } from '../../../services/location/mapService';
import { inferCity } from '../../../services/location/regeoFields';
import type { MerchantApplyFormData, MerchantForm } from './merchantForm';

const MIN_ADDRESS_LENGTH = 4;
const LOOKUP_DELAY_MS = 600;

const NO_POINT = { shopLatitude: null, shopLongitude: null, pickedAddress: '' };

type MapPlace = Record<'province' | 'city' | 'district', string>;

/** Whether a place on the map is in the selected city. The names may differ: the map says 恩施土家族苗族自治州 for 恩施州. */
const isInCity = (place: MapPlace, shopCity: string) =>
  // Don't shorten the city name 广州 to 广: this would also match another city, 广元.
  shopCity !== '' && inferCity(place).startsWith(shopCity.replace(/^(..+)(市|州|盟|地区)$/, '$1'));

type Point = Pick<MerchantApplyFormData, 'shopLatitude' | 'shopLongitude' | 'shopProvince'>;

const needsPoint = ({ shopLatitude, shopAddress }: MerchantApplyFormData) =>
  shopLatitude === null && shopAddress.trim().length >= MIN_ADDRESS_LENGTH && getAmapKey() !== '';

/** If the map doesn't know a street, it returns the centre of the region, with one of these levels. */
const REGION_LEVELS = new Set(['市', '区县', '开发区', '乡镇']);

/** Returns the coordinates of an address, or undefined if the map doesn't find it in the given city and district. */
async function findInCity(
  address: string,
  shopCity: string,
  shopDistrict?: string,
): Promise<{ point: Point; district: string; isExact: boolean } | undefined> {
  const { status, geocodes } = await geocode(getAmapKey(), address, 'base');
  const result = status === '1' ? geocodes?.[0] : undefined;
  const point = parsePosition(result?.location);
  const province = readMapText(result?.province);
  const district = readMapText(result?.district);
  if (!point || !isInCity({ province, city: readMapText(result?.city), district }, shopCity)) return undefined;
  // The server may name a district without its ending: 花溪 for 花溪区.
  if (shopDistrict && !district.startsWith(shopDistrict)) return undefined;
  return {
    point: { shopLatitude: point.latitude, shopLongitude: point.longitude, shopProvince: province },
    district,
    isExact: !REGION_LEVELS.has(readMapText(result?.level)),
  };
}

/**
 * Finds the coordinates of the shop's address. Searches in the selected district first, because other districts may
 * have a street of the same name.
 */
async function findPoint({
  shopCity,
  shopDistrict,
  shopAddress,
}: Pick<MerchantApplyFormData, 'shopCity' | 'shopDistrict' | 'shopAddress'>): Promise<Point | undefined> {
  const address = shopAddress.trim();
  try {
    const addressWithCity = address.includes(shopCity) ? address : shopCity + address;
    const addressWithDistrict = addressWithCity.replace(shopCity, shopCity + shopDistrict);
    const resultInDistrict = address.includes(shopDistrict)
      ? undefined
      : await findInCity(addressWithDistrict, shopCity, shopDistrict);
    // For a shop in a county (县), don't search the rest of the city: a street of the same name would be far away, in
    // another town. The centre of the county is closer.
    if (resultInDistrict && (resultInDistrict.isExact || !resultInDistrict.district.endsWith('区')))
      return resultInDistrict.point;
    const resultInCity = await findInCity(addressWithCity, shopCity);
    return (resultInCity?.isExact ? resultInCity : (resultInDistrict ?? resultInCity))?.point;
  } catch (error) {
    log.warn('[MerchantApply] 地址解析经纬度失败:', error);
    return undefined;
  }
}

/**
 * Handles the shop's address and coordinates. The user picks a place on the map, or the address is looked up.
 *
 * A picked place is kept while the user only adds details to its address, such as the floor.
 */
export function useShopLocation({ values, change }: MerchantForm) {
  const { shopCity, shopDistrict, shopAddress } = values;

  useLatestResult(
    needsPoint(values) ? { shopCity, shopDistrict, shopAddress: shopAddress.trim() } : undefined,
    async (query, isCurrent) => {
      const point = await findPoint(query);
      if (!point || !isCurrent()) return;
      change((currentValues) => {
        const isSameRegion =
          currentValues.shopCity === query.shopCity && currentValues.shopDistrict === query.shopDistrict;
        return isSameRegion && currentValues.shopAddress.trim() === query.shopAddress ? point : {};
      });
    },
    { delayMs: LOOKUP_DELAY_MS },
  );

  const openMapPicker = useChooserScreen(
    'MapPicker',
    async ({ address, latitude, longitude, province = '', city = '', district = '' }) => {
      const place = { province, city, district };
      // 东莞市 has no districts. For such cities, the map returns the city's name again as the district.
      const isInDistrict =
        !shopDistrict || !district || district === inferCity(place) || district.startsWith(shopDistrict);
      const isInChosenRegion = isInCity(place, shopCity) && isInDistrict;
      if (
        !isInChosenRegion &&
        !(await showConfirm(createDialogOrigin(), '提示', getOutsideRegionText(shopCity + shopDistrict), {
          yes: '仍然使用',
          no: '重新选择',
        }))
      ) {
        return false;
      }
      return change((currentValues) => ({
        ...(address && { shopAddress: address }),
        pickedAddress: address || currentValues.shopAddress,
        shopLatitude: latitude,
        shopLongitude: longitude,
        ...(isInCity(place, currentValues.shopCity) && { shopProvince: province }),
      }));
    },
    { title: '选择店铺位置', within: shopCity + shopDistrict },
  );

  return {
    openMapPicker,
    changeAddress: (text: string) =>
      change(({ pickedAddress }) => ({
        shopAddress: text,
        ...(!(pickedAddress && text.startsWith(pickedAddress)) && NO_POINT),
      })),
    /**
     * Returns the form with coordinates, if the map finds any. Call this before sending, because the automatic search
     * may still be running.
     */
    addMissingPoint: async (form: MerchantApplyFormData): Promise<MerchantApplyFormData> => ({
      ...form,
      ...(needsPoint(form) && (await findPoint(form))),
    }),
  };
}

const getOutsideRegionText = (region: string) => `这个位置不在您选择的开店区域（${region}）内，请确认是否使用。`;

/**
 * Returns the changes for a new region: coordinates that were looked up are removed, a place picked on the map is kept.
 */
export const getCoordinateChangesForNewRegion = ({ pickedAddress }: MerchantForm['values']) =>
  pickedAddress ? {} : NO_POINT;
