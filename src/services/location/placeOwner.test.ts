/*
 * Plays sessions that begin and end around a chosen place, and checks what remains of it in the
 * store. The tests call `hideOrRestoreUserAddress` themselves after a session change, and await it
 * before they look at the place.
 */
import { waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { store } from '../../store/store';
import { checkAuth, login, logout } from '../session/session';
import { setPlaceToAddress } from './choosePlace';
import { hideOrRestoreUserAddress } from './placeOwner';
import { recentPlaces } from './recentPlaces';

sandboxForEachTest();
// Load the stored session first, because the place isn't assigned to a user before.
beforeEach(checkAuth);

const getPlace = () => store.getState().city;

/**
 * The place is assigned to the user before the address is chosen. Otherwise the owner would still
 * be null after a sign-out, and nothing would be hidden.
 */
const signInAndChooseHome = async (phone: string, detail = '云栖路 8 号溪山小镇') => {
  await login(`token of ${phone}`, { phone });
  await hideOrRestoreUserAddress();
  await setPlaceToAddress(
    {
      id: 1,
      receiver_name: '林晓雨',
      mobile: phone,
      province: '贵州省',
      city: '贵阳市',
      district: '云岩区',
      detail_address: detail,
      is_default: 1,
      latitude: 26.6012,
      longitude: 106.7034,
    },
    [],
  );
};

it.each([
  ['they sign out', logout],
  ['another user signs in', () => login('other token', { phone: '13800000002' })],
])('hides the exact address that a user has chosen when %s', async (_case, leave) => {
  await signInAndChooseHome('13800000001');
  await leave();
  await hideOrRestoreUserAddress();
  // The position is rounded to two decimals at once: 26.6012 becomes 26.6, and 106.7034 becomes
  // 106.7.
  expect(getPlace()).toMatchObject({
    currentPreciseLocation: expect.not.stringContaining('云栖路'),
    searchLatitude: 26.6,
    searchLongitude: 106.7,
  });
  // The district is looked up without being awaited, so it may arrive later.
  await waitFor(() => expect(getPlace()).toMatchObject({ currentCity: '贵阳市', currentPreciseLocation: '云岩区' }));
});

it('hides a chosen address without a house number when the user signs out', async () => {
  // This detail ends in 镇 and has no digits, so by itself it would match `TOWNSHIP` and stay
  // visible.
  await signInAndChooseHome('13800000001', '中天未来方舟小镇');
  await logout();
  await hideOrRestoreUserAddress();
  expect(getPlace().currentPreciseLocation).not.toContain('中天未来方舟');
});

it('keeps the exact position after a sign-out if the phone found the place by itself', async () => {
  await login('token', { phone: '13800000001' });
  await hideOrRestoreUserAddress();
  // Without digits or spaces and ending in 街道, this matches `TOWNSHIP`, so even the four decimals
  // stay.
  const found = { currentPreciseLocation: '观山湖区金华园街道', searchLatitude: 26.6505, searchLongitude: 106.6262 };
  store.dispatch(({ city }) => ({ city: { ...city, ...found } }));
  await logout();
  await hideOrRestoreUserAddress();
  expect(getPlace()).toMatchObject(found);
});

it("restores the user's chosen address when they sign in again", async () => {
  // Nobody is signed in yet, so the next user who signs in gets this entry.
  await recentPlaces.add('花溪区');
  await signInAndChooseHome('13800000001');
  const home = getPlace().currentPreciseLocation;
  await logout();
  await hideOrRestoreUserAddress();
  expect(getPlace().currentPreciseLocation).not.toBe(home);
  expect(await recentPlaces.read()).toEqual([]);
  // The token differs but the phone number is the same, which must be enough to recognise the
  // user. No other place was chosen meanwhile, so the address may return.
  await login('newer token', { phone: '13800000001' });
  await hideOrRestoreUserAddress();
  expect(getPlace().currentPreciseLocation).toBe(home);
  expect(await recentPlaces.read()).toEqual([home, '花溪区']);
  await login('other token', { phone: '13800000002' });
  expect(await recentPlaces.read()).toEqual([]);
});
