/*
 * Simulates an exchange whose response is lost and checks which outcome reaches the caller. The
 * fake server records the order but reports an unknown outcome, so success can only be read from
 * the order list. An older order with the same product and price is already there, so a match
 * alone proves nothing: a new id must appear.
 */
import type { MemberOrder } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { storage } from '../../../platform/storage/storage';
import { login } from '../../../services/session/session';
import { exchangeDiamonds } from './exchangeDiamonds';

const exchange = { productUuid: 'mug', specIndex: 0, price: 60, actionName: '「马克杯」', balanceAfter: 40 };

test.each([
  ['the order names the product', { product_uuid: 'mug' }, 'done'],
  ['the order names no product', {}, 'done'],
  ['not by an order for another product', { product_uuid: 'umbrella' }, 'unknown'],
])('if an exchange gets no response, recognizes its success by the order: %s', async (_what, named, outcome) => {
  await storage.clear();
  await login('token', { phone: '13800000001' });
  jest.useFakeTimers();
  // The server sends the oldest order first.
  const orders = [{ uuid: 'oldest', diamond_price: '60', created_at: '2026-05-01 10:00:00', ...named } as MemberOrder];
  jest.spyOn(apiService, 'getConsumerAccount').mockResolvedValue({ success: false });
  // Each call returns a copy, so the later push can't change a list that was handed out before.
  jest.spyOn(apiService, 'getMemberOrders').mockImplementation(async () => ({ success: true, data: [...orders] }));
  jest.spyOn(apiService, 'createDiamondOrder').mockImplementation(async () => {
    orders.push({ ...orders[0]!, uuid: 'newest', created_at: '2026-05-02 10:00:00' });
    return { success: false, outcomeUnknown: true };
  });
  const showResult = jest.fn();
  const placed = exchangeDiamonds(exchange, showResult, createDialogOrigin());
  // Fake time moves only here, so awaiting the exchange first could block on a timer.
  await jest.advanceTimersByTimeAsync(30_000);
  await placed;
  expect(showResult.mock.lastCall[0]).toMatchObject({ outcome });
  jest.useRealTimers();
});
