/*
 * Checks what saveAddress concludes when the answer to a change is lost. A single mocked address
 * plays the server's book: the update writes chosen fields into it but reports an unknown outcome,
 * so the result hangs on what the book shows afterwards.
 */
import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { login } from '../../services/session/session';
import { saveAddress } from './saveAddress';

const draft: ShippingAddressDraft = {
  receiver_name: '林晓雨',
  mobile: '13800000001',
  province: '贵州省',
  city: '贵阳市',
  district: '南明区',
  detail_address: '云栖路 8 号',
  is_default: 0,
  latitude: null,
  longitude: null,
};

/** Changes a stored address without getting a response. The server stores the given fields. */
async function changeWithoutResponse(change: Partial<ShippingAddressDraft>, storedFields: object) {
  let stored: ShippingAddress = { ...draft, id: 5 };
  const loadAddresses = async () => ({ success: true, data: [stored] });
  jest.spyOn(apiService, 'getAddresses').mockImplementation(loadAddresses);
  jest.spyOn(apiService, 'updateAddress').mockImplementation(async () => {
    stored = { ...stored, ...storedFields };
    return { success: false, outcomeUnknown: true };
  });
  const saved = saveAddress(5, { ...draft, ...change }, (result) => result, createDialogOrigin(), loadAddresses);
  // The clock is faked, so a wait inside the save ends only when the clock is moved here. The
  // promise is therefore awaited afterwards.
  await jest.advanceTimersByTimeAsync(30_000);
  return saved;
}

beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000001' });
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

/**
 * Rounding shifts the latitude by 0.00000123 and the longitude by 0.00000013, both below the
 * 0.00001 that still counts as the same place.
 */
const POSITION = { latitude: 26.64766123, longitude: 106.63021987 };
const ROUNDED_POSITION = { latitude: '26.64766', longitude: '106.63022' };
const NEW_TEXT = { detail_address: '云栖路 18 号' };

// In the last case the position never matches, but address 5 newly appears among those with the
// sent text.
test.each([
  ['only the default address has changed', { is_default: 1 }, { is_default: '1' }],
  ['only the position has changed, and the server rounds it', POSITION, ROUNDED_POSITION],
  ['the server saves the new text, but not the position', { ...NEW_TEXT, ...POSITION }, NEW_TEXT],
])('reports a changed address as saved although the response was lost: %s', async (_what, change, storedFields) => {
  expect(await changeWithoutResponse(change, storedFields)).toEqual({ outcome: 'done' });
});

// The text is the same before and after, so finding address 5 by its text proves nothing here.
test("doesn't report a new default address as saved if the request was lost", async () => {
  expect(await changeWithoutResponse({ is_default: 1 }, {})).toMatchObject({ outcome: 'unknown' });
});
