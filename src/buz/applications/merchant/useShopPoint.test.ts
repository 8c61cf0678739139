/*
 * Checks that adding to an address keeps its coordinates only when the address came from the map.
 * Each case starts from a draft or a refused application, appends 2楼 through the hook and compares
 * the resulting address and latitude.
 */
import { renderHook } from '@testing-library/react-native';

import { formOf } from './applicationRecord';
import type { MerchantApplyFormData, MerchantForm } from './merchantForm';
import { restoreDraft } from './restoreDraft';
import { useShopPoint } from './useShopPoint';

jest.mock('../../../hooks/useChoice', () => ({ useChoice: jest.fn() }));

/** What the form holds once people have gone on with its address. */
function goOn(values: MerchantApplyFormData, more: string): MerchantApplyFormData {
  let written = values;
  // Takes an object or a function of the current values and merges the result at once, so
  // `written` is complete when writeAddress returns.
  const change: MerchantForm['change'] = (next) => {
    written = { ...written, ...(typeof next === 'function' ? next(written) : next) };
  };
  const { result } = renderHook(() => useShopPoint({ values, change } as MerchantForm));
  result.current.writeAddress(values.shopAddress + more);
  return written;
}

const POINT = { shopLatitude: 26.6, shopLongitude: 106.6 };
const SENT = { shop_province: '贵州省', shop_latitude: 26.6, shop_longitude: 106.6 };
const PICKED = '贵州省贵阳市观山湖区林城路1号';

// The picked address with 2楼 still starts with `pickedAddress`, so the latitude stays 26.6.
// Without a picked address, writeAddress sets it to null.
test.each([
  ['a draft with a typed address', restoreDraft({ shopAddress: '观山湖区', ...POINT }), null],
  [
    'a draft with a place from the map',
    restoreDraft({ shopAddress: PICKED, pickedAddress: PICKED, ...POINT }),
    POINT.shopLatitude,
  ],
  ['a refused application with a typed address', formOf({ ...SENT, shop_address: '观山湖区' }), null],
  ['a refused application with a place from the map', formOf({ ...SENT, shop_address: PICKED }), POINT.shopLatitude],
])('people who go on with the address of %s have the point of what they wrote', (_what, form, shopLatitude) =>
  expect(goOn(form, '2楼')).toMatchObject({ shopAddress: `${form.shopAddress}2楼`, shopLatitude }),
);
