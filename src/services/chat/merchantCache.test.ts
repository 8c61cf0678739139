/*
 * Checks when the shop cache asks the server, when it waits for the answer and what it writes to
 * storage. Shops get in by three ways: from the stored JSON, from a server response and directly
 * through `setMerchantInfoBatch`.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { storage } from '../../platform/storage/storage';
import {
  ensureMerchantsLoaded,
  getMerchantFaceUrl,
  getMerchantInfo,
  isShopOwnershipKnown,
  refreshMerchantsOnce,
  setMerchantInfoBatch,
} from './merchantCache';

const sandbox = sandboxForEachTest();
const shop = { store_name: '映月小笼包', store_avatar: '', store_home_image: 'home.jpg' };

test('loads each shop once, in requests for up to 50 shops', async () => {
  await storage.setItem('@life:merchant_info_cache', JSON.stringify({ known: shop }));
  // Still null, because the stored JSON is read by the first load and not by this getter.
  expect(getMerchantInfo('known')).toBeNull();
  const people = Array.from({ length: 70 }, (_, index) => `someone-${index}`);
  sandbox.server.fakeReplies.add({ path: '/api/public/shops', status: 500, times: 1 });
  await ensureMerchantsLoaded(people.slice(0, 1));
  // A failed request leaves the user unknown instead of marking them as having no shop, so the
  // next call asks again.
  expect(isShopOwnershipKnown(people.slice(0, 1))).toBe(false);
  sandbox.server.requests.length = 0;
  await Promise.all([ensureMerchantsLoaded(['known', 'merchant-275001', ...people]), ensureMerchantsLoaded(people)]);
  await ensureMerchantsLoaded(people);
  expect(isShopOwnershipKnown(['known', 'merchant-275001', ...people])).toBe(true);
  // 70 people and two more ids make 72, split into 50 and 22. The overlapping and the later call
  // add no request.
  expect(sandbox.server.requests.map(({ query }) => query.uuids?.split(',').length)).toEqual([50, 22]);
  // The empty `store_avatar` is skipped in favour of the home image.
  expect(getMerchantFaceUrl(getMerchantInfo('known')!)).toBe('home.jpg');
  expect(getMerchantInfo('merchant-275001')).toMatchObject({ store_name: '花溪牛肉粉（云栖店）' });
  expect(JSON.parse((await storage.getItem('@life:merchant_info_cache'))!)).toHaveProperty('merchant-275001');
});

test('shows the stored name of a shop until the server sends the new one', async () => {
  setMerchantInfoBatch({ 'merchant-275003': { ...shop, store_name: '旧名字' } });
  let answer = () => {};
  const after = new Promise<void>((resolve) => (answer = resolve));
  sandbox.server.fakeReplies.add({ path: '/api/public/shops', after, times: 1 });
  // Returns although the reply is held back, since a stored name already answers whether this user
  // has a shop.
  await ensureMerchantsLoaded(['merchant-275003']);
  expect(getMerchantInfo('merchant-275003')).toMatchObject({ store_name: '旧名字' });
  answer();
  // Joins the request that is still running, so the new name is in the cache afterwards.
  await refreshMerchantsOnce(['merchant-275003']);
  expect(getMerchantInfo('merchant-275003')).toMatchObject({ store_name: '慢时光咖啡' });
});

test('stores only shops that have a name', async () => {
  // Neither entry is usable, so storage isn't written at all.
  setMerchantInfoBatch({ nameless: { store_name: '' }, nothing: null });
  expect(await storage.getItem('@life:merchant_info_cache')).toBeNull();
  setMerchantInfoBatch({ known: { store_name: '新名字' } });
  expect(getMerchantInfo('known')).toEqual({ store_name: '新名字', store_avatar: null, store_home_image: null });
});
