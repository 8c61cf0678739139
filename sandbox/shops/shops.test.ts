/*
 * Checks, through the app's own `apiService`, how changes to a shop reach the replies of the local
 * server. The tests share one pattern: store a token for the user who acts, change something by
 * request or by a triggered event, then read it back. The last test checks only the registration
 * of routes.
 */
import { apiService } from '../../src/api/ApiService';
import { TOKEN_KEY } from '../../src/api/core/sessionKeys';
import { secureStorage } from '../../src/platform/storage/secureStorage';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { findCityByName } from '../location/divisions';
import { CounterOrders } from '../payment/CounterOrders';
import { findShopByOwner } from './shopList';

// These tests check the results of changes, not when they become visible.
const sandbox = sandboxForEachTest({ behaviour: { changesVisible: 'at once' } });

// Asks from the exact city centre, where this shop is one of the nearest, so the page limit can't
// be what hides it.
test('hides a shop from the nearby shops while it is closed', async () => {
  const owner = sandbox.server.users.findByUuid('person-chen')!;
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(owner));
  const { name } = findShopByOwner('person-chen')!.row;
  const { latitude, longitude, id } = findCityByName('贵阳')!;
  const isListed = async () => {
    const { data } = await apiService.getNearbyShops({ latitude, longitude, cityId: id, limit: 100 });
    return data!.some((shop) => shop.name === name);
  };
  // The first entry is taken before any change; without it, a shop that was never listed would
  // pass as closed.
  const listed = [await isListed()];
  for (const isOpen of [false, true]) {
    await apiService.updateMerchantOpenStatus(isOpen);
    listed.push(await isListed());
  }
  expect(listed).toEqual([true, false, true]);
});

// The order of steps is the point here: the first payment must exist before the approval, and the
// request must be submitted before the event can approve it.
test('applies a newly approved points ratio only to later payments', async () => {
  const { server } = sandbox;
  const shop = findShopByOwner('person-chen')!;
  const orders = server.getState(CounterOrders);
  const pay = (id: string) =>
    orders.create(
      { customer: server.users.findByPhone('13800000001')!, shop, amount: 10, coupons: 0, method: 'wechat' },
      id,
    );
  const earlier = pay('earlier');
  await secureStorage.setItem(TOKEN_KEY, server.users.createToken(server.users.findByUuid('person-chen')!));
  await apiService.submitOfflineProfitRatioApply(20);
  server.triggerEvent('最新的店铺变更申请通过');

  const { data: detail } = await apiService.getShopDetail(shop.id);
  const { data: settings } = await apiService.getShopSettings();
  // The new ratio must show in the shop's details, the owner's settings and a new order. The
  // earlier order keeps 15, the ratio in `SHOPS`.
  const shown = [detail, settings, pay('later').shop.row, earlier.shop.row];
  expect(shown.map((record) => Number(record!.offline_profit_ratio))).toEqual([20, 20, 20, 15]);
});

// The token is stored first, so that the account read at the end belongs to this user.
test('a newly approved shop has the name from its application', async () => {
  const { users } = sandbox.server;
  await secureStorage.setItem(TOKEN_KEY, users.createToken(users.findByPhone('13608510020')!));
  sandbox.server.triggerEvent('最新的入驻申请通过');
  const { data } = await apiService.getMerchantAccount();
  expect(data!.store_name).toBe('花果园丝娃娃');
});

// The shop endpoints have taken this route already. The call is wrapped in a function because
// `toThrow` has to run it itself to catch the error.
test('the local server refuses a second handler for the same request', () => {
  const answerAgain = () => sandbox.server.addRoute('GET /api/public/shops/nearby', () => null);
  expect(answerAgain).toThrow('already');
});
