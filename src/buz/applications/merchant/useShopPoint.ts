import { getAmapKey } from '../../../config/amap';
import { useChoice } from '../../../hooks/useChoice';
import { useLatest } from '../../../hooks/useLatest';
import { log } from '../../../platform/log';
import { geocode, readPosition, textOf } from '../../../services/location/mapService';
import type { MerchantForm } from './merchantForm';

const SHORTEST_ADDRESS = 4;
const PAUSE_MS = 600;

const NO_POINT = { shopLatitude: null, shopLongitude: null, pickedAddress: '' };

const isSameCity = (one: string, other: string) => one !== '' && one.replace(/市$/, '') === other.replace(/市$/, '');

/**
 * Where the shop lies: picked on the map, or looked up by its address within the chosen city. What was picked stays while
 * people only add to its address.
 */
export function useShopPoint({ values, change }: MerchantForm) {
  const { shopCity, shopAddress, shopLatitude } = values;
  const address = shopAddress.trim();
  const isWanted = shopLatitude === null && address.length >= SHORTEST_ADDRESS && getAmapKey() !== '';

  useLatest(
    isWanted ? JSON.stringify([shopCity, address]) : undefined,
    async (_address, isCurrent) => {
      try {
        const within = address.includes(shopCity) ? address : shopCity + address;
        const { status, geocodes } = await geocode(getAmapKey(), within, 'base');
        const found = status === '1' ? geocodes?.[0] : undefined;
        const point = readPosition(found?.location);
        const province = textOf(found?.province);
        // A municipality is its own province, and has no city.
        const isThere = isSameCity(textOf(found?.city) || province, shopCity);
        if (!point || !isThere || !isCurrent()) return;
        change((present) =>
          present.shopAddress.trim() === address && present.shopCity === shopCity
            ? { shopLatitude: point.latitude, shopLongitude: point.longitude, shopProvince: province }
            : {},
        );
      } catch (error) {
        log.warn('[MerchantApply] 地址解析经纬度失败:', error);
      }
    },
    { delayMs: PAUSE_MS },
  );

  const openMapPicker = useChoice(
    'MapPicker',
    ({ address, latitude, longitude, province = '', city = '' }) =>
      change((present) => ({
        ...(address && { shopAddress: address }),
        pickedAddress: address || present.shopAddress,
        shopLatitude: latitude,
        shopLongitude: longitude,
        ...(isSameCity(city || province, present.shopCity) && { shopProvince: province }),
      })),
    { title: '选择店铺位置' },
  );

  return {
    openMapPicker,
    writeAddress: (text: string) =>
      change(({ pickedAddress }) => ({
        shopAddress: text,
        ...(!(pickedAddress && text.startsWith(pickedAddress)) && NO_POINT),
      })),
  };
}

/** A point that was looked up in one city says nothing in another. */
export const pointAfterMoving = ({ pickedAddress }: MerchantForm['values']) => (pickedAddress ? {} : NO_POINT);
