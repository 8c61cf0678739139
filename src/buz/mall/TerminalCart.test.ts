/*
 * Tests the cart against a sandbox server: what it shows at once, what the server ends up with,
 * and how the two come together after failed, lost or overlapping requests. Each test starts with
 * a signed-in user and a new cart that has no merchant yet; `loadForMerchant` supplies one. Fake
 * replies make the next matching requests fail, wait or lose their response, and `times` limits
 * how many are affected. They must therefore be added right before the call they are meant for.
 */
import { waitFor } from '@testing-library/react-native';

import { TerminalMall } from '../../../sandbox/mall/TerminalMall';
import { findShopByOwner } from '../../../sandbox/shops/shopList';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { login } from '../../services/session/session';
import { TerminalCart } from './TerminalCart';

const sandbox = sandboxForEachTest();
const MERCHANT = String(findShopByOwner('person-chen')!.id);
const CART = '/product/merchant-mall/cart';
const PLATE = { id: '8001', name: '码牌', price: 39 };
const SPEAKER = { id: '8002', name: '音响', price: 129, skuId: 9001, specLabel: '颜色:深棕' };

let cart: TerminalCart;
beforeEach(async () => {
  await signIn('13800000002');
  cart = new TerminalCart();
});

async function signIn(phone: string): Promise<void> {
  const { users } = sandbox.server;
  await login(users.createToken(users.findByPhone(phone)!), { phone });
}

const getServerItems = () => sandbox.server.getState(TerminalMall).cartOf(MERCHANT);
/**
 * Shows only id and quantity, so two variants of one product appear as two equal pairs.
 */
const getShownItems = () => cart.store.getState().cartItems.map(({ productId, quantity }) => [productId, quantity]);
const firstId = () => cart.store.getState().cartItems[0]!.id;
/**
 * The merchant has to be set before loading. The result of the load is returned because one of the
 * tests below checks it.
 */
const loadForMerchant = () => {
  cart.setMerchantId(MERCHANT);
  return cart.loadCartFromApi();
};

test("keeps products that were added before the merchant's cart had loaded", async () => {
  sandbox.server.getState(TerminalMall).addToCart(MERCHANT, { goodsId: 8004, quantity: 2, skuId: 9011 });
  await cart.addToCart(PLATE);
  // An empty `specLabel` counts the same as none, so this joins the first plate: 1 + 2 = 3. The
  // two speakers differ in `skuId` and stay separate.
  await cart.addToCart({ ...PLATE, specLabel: '' }, 2);
  await cart.addToCart(SPEAKER);
  await cart.addToCart({ ...SPEAKER, skuId: 9002 });
  expect(getShownItems()).toEqual([
    ['8001', 3],
    ['8002', 1],
    ['8002', 1],
  ]);
  // The product that was already on the server comes first, followed by the three waiting ones,
  // which makes 4 on both sides.
  await loadForMerchant();
  expect(getShownItems()).toEqual([
    ['8004', 2],
    ['8001', 3],
    ['8002', 1],
    ['8002', 1],
  ]);
  expect(getServerItems()).toHaveLength(4);
});

test('adds the first product although the server reports an empty cart as an error', async () => {
  sandbox.server.fakeReplies.add({
    method: 'GET',
    path: CART,
    body: { success: false, message: '购物车为空' },
    times: 2,
  });
  await loadForMerchant();
  expect(cart.store.getState()).toMatchObject({ isLoaded: true, failure: undefined });
  expect(await cart.addToCart(PLATE)).toEqual({ success: true });
  expect(getServerItems()).toMatchObject([{ quantity: 1 }]);
});

test('shows no error after emptying the cart although the server reports an empty cart as an error', async () => {
  await loadForMerchant();
  await cart.addToCart(PLATE);
  // Added only now, so that the first load and the adding of the plate get ordinary answers.
  sandbox.server.fakeReplies.add({
    method: 'GET',
    path: CART,
    body: { success: false, message: '购物车为空' },
    times: 3,
  });
  await cart.removeAllItems();
  expect(cart.store.getState()).toMatchObject({ cartItems: [], failure: undefined });
});

test('sends only the last quantity after several quick changes', async () => {
  await loadForMerchant();
  await cart.addToCart(PLATE);
  const id = firstId();
  // The calls aren't awaited one by one, so they overlap. The cart shows 4 at once, and a single
  // PUT carries that value.
  const changes = [2, 3, 4].map((quantity) => cart.updateQuantity(id, quantity));
  expect(getShownItems()).toEqual([['8001', 4]]);
  expect(await cart.waitForChanges()).toBe(true);
  await Promise.all(changes);
  expect(getServerItems()).toMatchObject([{ quantity: 4 }]);
  expect(sandbox.server.requests.filter(({ method }) => method === 'PUT')).toHaveLength(1);
});

test('keeps the products in the cart if loading or removing them fails', async () => {
  await loadForMerchant();
  await cart.addToCart(PLATE, 2);
  sandbox.server.fakeReplies.add({ method: 'GET', path: CART, status: 500, times: 1 });
  await cart.loadCartFromApi();
  expect(getShownItems()).toEqual([['8001', 2]]);
  expect(cart.store.getState().failure).toBeTruthy();

  const id = firstId();
  // The PUT succeeds and only reading the cart would fail, which must not turn a saved quantity
  // into a failure.
  sandbox.server.fakeReplies.add({ method: 'GET', path: CART, status: 500, times: 1 });
  expect((await cart.updateQuantity(id, 5)).success).toBe(true);
  expect(getShownItems()).toEqual([['8001', 5]]);
  sandbox.server.fakeReplies.add({
    method: 'DELETE',
    path: CART,
    body: { success: false, message: '稍后再试' },
    times: 1,
  });
  // Not awaited yet, so that the test sees the product disappear at once and return with its
  // quantity of 5 after the refusal.
  const removal = cart.removeFromCart(id);
  expect(getShownItems()).toEqual([]);
  expect(await cart.waitForChanges()).toBe(false);
  expect(await removal).toMatchObject({ success: false, message: '稍后再试' });
  expect(getShownItems()).toEqual([['8001', 5]]);
});

// With `lost`, the server handles the request but its response never arrives, so the cart holds 1
// + 2 = 3 and reports success. With 503 nothing is added, and 1 remains.
test.each([
  ['the server has added it', { lost: true }, true, 3],
  ['the server has not added it', { status: 503 }, false, 1],
])('after a lost response, reports whether the product is in the cart: %s', async (_what, fault, success, pieces) => {
  await loadForMerchant();
  await cart.addToCart(PLATE);
  sandbox.server.fakeReplies.add({ method: 'POST', path: CART, times: 1, ...fault });
  expect((await cart.addToCart(PLATE, 2)).success).toBe(success);
  expect(getShownItems()).toEqual([['8001', pieces]]);
});

test('adds a product only once if the user tries again after a lost response', async () => {
  const { fakeReplies } = sandbox.server;
  // Loses the response to the next POST and also fails the next GET, so the cart can't look up
  // whether the product has arrived.
  const loseNext = () => {
    fakeReplies.add({ method: 'POST', path: CART, lost: true, times: 1 });
    fakeReplies.add({ method: 'GET', path: CART, status: 504, times: 1 });
  };
  // The merchant isn't known yet, so the cart keeps this item and sends it later.
  await cart.addToCart(SPEAKER);
  // Takes the GET of the load itself. Without it, the 504 from `loseNext` would hit the load
  // instead of the look-up after the POST.
  fakeReplies.add({ method: 'GET', path: CART, delayMs: 1, times: 1 });
  loseNext();
  await loadForMerchant();
  // Loading again is the second attempt for the waiting speaker. A quantity of 1 proves that it
  // wasn't added twice.
  await loadForMerchant();
  expect(getServerItems()).toMatchObject([{ quantity: 1 }]);

  loseNext();
  expect((await cart.addToCart(PLATE)).success).toBe(false);
  // This repeats the uncertain attempt, so the quantity stays at 1. The call after it follows a
  // confirmed success and counts as a new addition: 1 + 1 = 2.
  expect((await cart.addToCart(PLATE)).success).toBe(true);
  expect(getShownItems()).toEqual([
    ['8002', 1],
    ['8001', 1],
  ]);
  await cart.addToCart(PLATE);
  expect(getShownItems()).toContainEqual(['8001', 2]);
});

test.each([
  ['with a response', {}],
  ['without a response', { lost: true }],
])('sends the new quantity of a product that changes while it is being added: %s', async (_what, fault) => {
  const { fakeReplies, requests } = sandbox.server;
  await cart.addToCart(SPEAKER);
  await cart.addToCart(PLATE);
  // Replaced by the `resolve` of the promise below, which holds back the first POST until the test
  // calls `answer`.
  let answer = () => {};
  fakeReplies.add({
    method: 'POST',
    path: CART,
    after: new Promise<void>((resolve) => (answer = resolve)),
    times: 1,
    ...fault,
  });
  const entered = loadForMerchant();
  // The changes must come after the speaker's POST has been sent and before it is answered.
  // Otherwise the new quantity could simply become part of the first request.
  await waitFor(() => expect(requests.map(({ method }) => method)).toContain('POST'));
  const [speaker, plate] = cart.store.getState().cartItems.map(({ id }) => id);
  const changes = [cart.updateQuantity(speaker!, 2), cart.updateQuantity(plate!, 3), cart.updateQuantity(plate!, 2)];
  answer();
  await Promise.all([entered, ...changes]);
  expect(getShownItems()).toEqual([
    ['8002', 2],
    ['8001', 2],
  ]);
  expect(getServerItems()).toMatchObject([{ quantity: 2 }, { quantity: 2 }]);
});

test('restores all products if the server refuses to empty the cart', async () => {
  await loadForMerchant();
  await cart.addToCart(PLATE);
  await cart.addToCart(SPEAKER);
  const before = getShownItems();
  const refusal = { success: false, message: '稍后再试' };
  // One refusal for each of the two products. Both are used up by the first attempt, so the second
  // one reaches the sandbox's own cart.
  sandbox.server.fakeReplies.add({ method: 'DELETE', path: CART, body: refusal, times: 2 });
  const refused = cart.removeAllItems();
  expect(getShownItems()).toEqual([]);
  expect(await refused).toMatchObject(refusal);
  expect(getShownItems()).toEqual(before);

  expect((await cart.removeAllItems()).success).toBe(true);
  expect(getServerItems()).toEqual([]);
  expect(getShownItems()).toEqual([]);
});

// Each case starts a change that takes more than one request and returns the result to be checked.
// The first request is held back while another user signs in.
test.each([
  [
    'while adding products',
    'POST',
    async () => {
      await loadForMerchant();
      // The first addition is the one held back. The second waits behind it and must not be sent
      // after the switch.
      const first = cart.addToCart(PLATE);
      void cart.addToCart(SPEAKER);
      return first;
    },
  ],
  [
    'while sending products that were added before the cart had loaded',
    'POST',
    async () => {
      await cart.addToCart(PLATE);
      await cart.addToCart(SPEAKER);
      return loadForMerchant();
    },
  ],
  [
    'while removing products',
    'DELETE',
    async () => {
      for (const goodsId of [8003, 8004])
        sandbox.server.getState(TerminalMall).addToCart(MERCHANT, { goodsId, quantity: 1 });
      await loadForMerchant();
      return cart.removeAllItems();
    },
  ],
])('stops changing the cart when another user signs in: %s', async (_what, method, change) => {
  const { fakeReplies, requests } = sandbox.server;
  const sent = () => requests.filter((request) => request.method === method && request.path.startsWith(CART));
  let answer = () => {};
  fakeReplies.add({ method, path: CART, after: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
  const ended = change();
  // Signing in earlier could stop the change before its first request, and the test would prove
  // nothing about the following ones.
  await waitFor(() => expect(sent()).toHaveLength(1));
  await signIn('13800000001');
  answer();
  expect(await ended).toMatchObject({ success: false, requiresLogin: true });
  // Waits until nothing is pending, so that a late second request would still be counted. The
  // count of 1 shows that none was sent in the new user's session.
  await cart.waitForChanges();
  expect(sent()).toHaveLength(1);
});
