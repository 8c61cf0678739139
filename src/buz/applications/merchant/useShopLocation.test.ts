/*
 * Tests how useShopLocation keeps, drops and finds the coordinates of a shop. The chooser screen,
 * the confirmation dialog and geocoding are mocked, so each case decides what the map answers and
 * what the user picks. The hook is rendered with fixed values, and the tests look at what it
 * passes to change, what addMissingPoint returns or how often it asks the user.
 */
import { renderHook } from '@testing-library/react-native';

import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { geocode } from '../../../services/location/mapService';
import { formFromRecord } from './applicationRecord';
import { formFromDraft } from './formFromDraft';
import { EMPTY, type MerchantApplyFormData, type MerchantForm } from './merchantForm';
import { useShopLocation } from './useShopLocation';

jest.mock('../../../hooks/useChooserScreen', () => ({ useChooserScreen: jest.fn() }));
jest.mock('../../../platform/alerts/dialogs', () => ({ showConfirm: jest.fn() }));
jest.mock('../../../config/amap', () => ({ getAmapKey: () => 'key' }));
// Only geocode is replaced. The other functions of the map service stay real, so the hook's own
// handling of the answers is tested with them.
jest.mock('../../../services/location/mapService', () => ({
  ...jest.requireActual('../../../services/location/mapService'),
  geocode: jest.fn(),
}));

/** Returns the form values after the user has added text to the shop's address. */
function addToAddress(values: MerchantApplyFormData, more: string): MerchantApplyFormData {
  let written = values;
  // Accepts an object or a function of the current values, as the form's change does, and merges
  // the result. Several changes in a row therefore add up instead of replacing each other.
  const change: MerchantForm['change'] = (next) => {
    written = { ...written, ...(typeof next === 'function' ? next(written) : next) };
  };
  const { result } = renderHook(() => useShopLocation({ values, change } as MerchantForm));
  // The values are returned right after this call, so the hook has to report its change before
  // changeAddress returns.
  result.current.changeAddress(values.shopAddress + more);
  return written;
}

const POINT = { shopLatitude: 26.6, shopLongitude: 106.6 };
/**
 * The fields of an application as the server names them. They include no picked address, so the
 * two refused applications below differ only in shop_address.
 */
const SENT = { shop_province: '贵州省', shop_latitude: 26.6, shop_longitude: 106.6 };
const PICKED = '贵州省贵阳市观山湖区林城路1号';

// The last column is the latitude expected after the floor is added: null if the coordinates no
// longer fit the address, or 26.6 if they are kept.
test.each([
  [
    'forgets the coordinates of a typed address when the user adds a floor (draft)',
    formFromDraft({ shopAddress: '观山湖区', ...POINT }),
    null,
  ],
  [
    'keeps the place picked on the map when the user adds a floor (draft)',
    formFromDraft({ shopAddress: PICKED, pickedAddress: PICKED, ...POINT }),
    POINT.shopLatitude,
  ],
  [
    'forgets the coordinates of a typed address when the user adds a floor (refused application)',
    formFromRecord({ ...SENT, shop_address: '观山湖区' }),
    null,
  ],
  [
    'keeps the place picked on the map when the user adds a floor (refused application)',
    formFromRecord({ ...SENT, shop_address: PICKED }),
    POINT.shopLatitude,
  ],
])('%s', (_title, form, shopLatitude) =>
  expect(addToAddress(form, '2楼')).toMatchObject({ shopAddress: `${form.shopAddress}2楼`, shopLatitude }),
);

// The columns after the title are the shop's city, then the province, city and district in the
// map's answer, and whether the place is accepted. An empty array is a field for which the map has
// no value.
test.each([
  ['the same city', '贵阳市', '贵州省', '贵阳市', [], true],
  ['a short name of the same city', '黔南', '贵州省', '黔南布依族苗族自治州', [], true],
  ['a short name that ends with 州', '恩施州', '湖北省', '恩施土家族苗族自治州', [], true],
  ['another city that begins with the same character', '广州', '四川省', '广元市', [], false],
  ['a city that is its own province', '重庆市', '重庆市', [], '渝中区', true],
  ['a city that the map calls a district', '仙桃市', '湖北省', [], '仙桃市', true],
  ['another city that the map calls a district', '仙桃市', '湖北省', [], '潜江市', false],
  ['only a province of the same name', '吉林市', '吉林省', [], [], false],
])(
  "accepts a place that the map has found only if it is in the shop's city: %s",
  async (_place, shopCity, province, city, district, isFound) => {
    const found = { formatted_address: '', location: '106.600000,26.600000', province, city, district };
    // The same answer is given to each request, so asking again with another address can't rescue
    // a place in the wrong city.
    jest.mocked(geocode).mockResolvedValue({ status: '1', geocodes: [found] });
    const values = { ...EMPTY, shopCity, shopAddress: '人民路1号' };
    const { result } = renderHook(() => useShopLocation({ values, change: () => {} } as unknown as MerchantForm));
    // The values start without coordinates, so null means that the place was turned down.
    expect((await result.current.addMissingPoint(values)).shopLatitude).toBe(isFound ? 26.6 : null);
  },
);

// The expected latitude shows which place was chosen: each entry of the mocked map below has its
// own, such as 27.8 for the street in 仁怀市 and 27.7 for the one in 红花岗区.
test.each([
  ['the street is there', '仁怀市', '人民路12号', 27.8],
  ['the street is there and in another district', '红花岗区', '人民路12号', 27.7],
  ["the map doesn't know the district", '新蒲新区', '人民路12号', 27.7],
  ['the address begins with the district', '仁怀市', '仁怀市人民路12号', 27.8],
  ['the address begins with the province', '仁怀市', '贵州省遵义市人民路12号', 27.8],
  ['the address names another district', '仁怀市', '遵义市红花岗区人民路12号', 27.7],
  ['the street is only in the next district', '播州区', '人民路12号', 27.7],
  ['a county without this street', '绥阳县', '人民路12号', 27.9],
  ["the map doesn't know the street", '播州区', '新修的路12号', 27.5],
])(
  "looks for the shop's street in the chosen district first: %s",
  async (_case, shopDistrict, shopAddress, latitude) => {
    jest.mocked(geocode).mockImplementation(async (_key, address) => {
      // The first entry whose words occur in the address wins, so the order matters. An address
      // with both 播州区 and 人民路 finds only the district at 27.5, and one with 人民路 but none of the
      // earlier words finds the street at 27.7. The empty text comes last because it matches any
      // address.
      const [, district, north, level] = [
        ['仁怀市人民路', '仁怀市', 27.8, '门牌号'],
        ['播州区', '播州区', 27.5, '区县'],
        ['绥阳县', '绥阳县', 27.9, '区县'],
        ['人民路', '红花岗区', 27.7, '门牌号'],
        ['', [], 27.6, '市'],
      ].find(([words]) => address.includes(words as string))! as [string, string, number, string];
      const found = { location: `106.9,${north}`, province: '贵州省', city: '遵义市', district, level };
      return { status: '1', geocodes: [found] };
    });
    const values = { ...EMPTY, shopCity: '遵义市', shopDistrict, shopAddress };
    const { result } = renderHook(() => useShopLocation({ values, change: () => {} } as unknown as MerchantForm));
    expect((await result.current.addMissingPoint(values)).shopLatitude).toBe(latitude);
  },
);

// The columns are the shop's city and district, the district of the picked place and the number of
// questions. In the first case the map gives the city's own name as the district, which must not
// count as a different district.
test.each([
  ['东莞市', '南城街道', '东莞市', 0],
  ['贵阳市', '南明区', '南明区', 0],
  ['贵阳市', '南明区', '云岩区', 1],
])(
  "asks before using a place outside the shop's district: %s %s, place in %s → %d questions",
  async (city, shopDistrict, district, n) => {
    // The reset clears the calls of the previous case, which would otherwise be counted too.
    jest.mocked(showConfirm).mockReset().mockResolvedValue(true);
    const values = { ...EMPTY, shopCity: city, shopDistrict };
    renderHook(() => useShopLocation({ values, change: () => {} } as unknown as MerchantForm));
    // The second argument of the mocked hook is the function that receives the chosen place.
    // Calling it directly stands for a choice on the map.
    const choosePlace = jest.mocked(useChooserScreen<'MapPicker'>).mock.lastCall![1];
    await choosePlace({ latitude: 1, longitude: 1, address: '1号', city, district });
    expect(showConfirm).toHaveBeenCalledTimes(n);
  },
);
