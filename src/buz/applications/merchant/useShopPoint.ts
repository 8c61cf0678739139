import { getAmapKey } from '../../../config/amap';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { geocode, readPosition, textOf } from '../../../services/location/mapService';
import { cityOf } from '../../../services/location/regeoFields';
import type { MerchantApplyFormData, MerchantForm } from './merchantForm';

const SHORTEST_ADDRESS = 4;
const PAUSE_MS = 600;

const NO_POINT = { shopLatitude: null, shopLongitude: null, pickedAddress: '' };

type MapPlace = Record<'province' | 'city' | 'district', string>;

/** Whether a place on the map lies in the chosen city, whose name may be shorter: the map says 恩施土家族苗族自治州 for 恩施州. */
const isInCity = (place: MapPlace, chosen: string) =>
  // 广州 keeps its last sign: 广元 is another city.
  chosen !== '' && cityOf(place).startsWith(chosen.replace(/^(..+)(市|州|盟|地区)$/, '$1'));

type Point = Pick<MerchantApplyFormData, 'shopLatitude' | 'shopLongitude' | 'shopProvince'>;

const isWanted = ({ shopLatitude, shopAddress }: MerchantApplyFormData) =>
  shopLatitude === null && shopAddress.trim().length >= SHORTEST_ADDRESS && getAmapKey() !== '';

/** The map's words for the middle of a region, which is its answer where it doesn't know the street in there. */
const REGIONS = new Set(['市', '区县', '开发区', '乡镇']);

/** Nothing where the map knows no such address, or finds it outside the region. */
async function lookUp(
  address: string,
  shopCity: string,
  shopDistrict?: string,
): Promise<{ point: Point; isExact: boolean } | undefined> {
  const { status, geocodes } = await geocode(getAmapKey(), address, 'base');
  const found = status === '1' ? geocodes?.[0] : undefined;
  const point = readPosition(found?.location);
  const province = textOf(found?.province);
  const district = textOf(found?.district);
  if (!point || !isInCity({ province, city: textOf(found?.city), district }, shopCity)) return undefined;
  if (shopDistrict && district !== shopDistrict) return undefined;
  return {
    point: { shopLatitude: point.latitude, shopLongitude: point.longitude, shopProvince: province },
    isExact: !REGIONS.has(textOf(found?.level)),
  };
}

/** By its address: in the chosen district, since others of the city have a 人民路, too, or else anywhere in the city. */
async function findPoint({
  shopCity,
  shopDistrict,
  shopAddress,
}: Pick<MerchantApplyFormData, 'shopCity' | 'shopDistrict' | 'shopAddress'>): Promise<Point | undefined> {
  const address = shopAddress.trim();
  try {
    const inCity = address.includes(shopCity) ? address : shopCity + address;
    const inDistrict = inCity.replace(shopCity, shopCity + shopDistrict);
    const near = address.includes(shopDistrict) ? undefined : await lookUp(inDistrict, shopCity, shopDistrict);
    // A county is a town of its own: where the map doesn't know its 人民路, that of another one is far away.
    if (near && (near.isExact || !shopDistrict.endsWith('区'))) return near.point;
    const anywhere = await lookUp(inCity, shopCity);
    return (anywhere?.isExact ? anywhere : (near ?? anywhere))?.point;
  } catch (error) {
    log.warn('[MerchantApply] 地址解析经纬度失败:', error);
    return undefined;
  }
}

/**
 * Where the shop lies: picked on the map, or looked up by its address within the chosen region. What was picked stays
 * while people only add to its address.
 */
export function useShopPoint({ values, change }: MerchantForm) {
  const { shopCity, shopDistrict, shopAddress } = values;

  useLatestResult(
    isWanted(values) ? { shopCity, shopDistrict, shopAddress: shopAddress.trim() } : undefined,
    async (asked, isCurrent) => {
      const point = await findPoint(asked);
      if (!point || !isCurrent()) return;
      change((present) => {
        const isSameRegion = present.shopCity === asked.shopCity && present.shopDistrict === asked.shopDistrict;
        return isSameRegion && present.shopAddress.trim() === asked.shopAddress ? point : {};
      });
    },
    { delayMs: PAUSE_MS },
  );

  const openMapPicker = useChooserScreen(
    'MapPicker',
    async ({ address, latitude, longitude, province = '', city = '', district = '' }) => {
      const place = { province, city, district };
      // Of 东莞市, which has no districts, the map says its own name once more.
      const isInDistrict = !shopDistrict || !district || district === cityOf(place) || district === shopDistrict;
      const isThere = isInCity(place, shopCity) && isInDistrict;
      if (
        !isThere &&
        !(await showConfirm(createDialogOrigin(), '提示', elsewhere(shopCity + shopDistrict), {
          yes: '仍然使用',
          no: '重新选择',
        }))
      ) {
        return false;
      }
      return change((present) => ({
        ...(address && { shopAddress: address }),
        pickedAddress: address || present.shopAddress,
        shopLatitude: latitude,
        shopLongitude: longitude,
        ...(isInCity(place, present.shopCity) && { shopProvince: province }),
      }));
    },
    { title: '选择店铺位置', within: shopCity + shopDistrict },
  );

  return {
    openMapPicker,
    writeAddress: (text: string) =>
      change(({ pickedAddress }) => ({
        shopAddress: text,
        ...(!(pickedAddress && text.startsWith(pickedAddress)) && NO_POINT),
      })),
    /** For what is about to be sent: a look-up that is still under way ends first. */
    complete: async (form: MerchantApplyFormData): Promise<MerchantApplyFormData> => ({
      ...form,
      ...(isWanted(form) && (await findPoint(form))),
    }),
  };
}

const elsewhere = (region: string) => `这个位置不在您选择的开店区域（${region}）内，请确认是否使用。`;

/** A point that was looked up in one region says nothing in another. */
export const pointAfterMoving = ({ pickedAddress }: MerchantForm['values']) => (pickedAddress ? {} : NO_POINT);
