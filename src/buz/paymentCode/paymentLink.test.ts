/*
 * Checks which source of the payment link, or which reason for its absence, is read from an
 * account, and how an amount is added to a link.
 */
import type { MerchantAccount } from '../../api/account/merchant';
import { addAmountToLink, readPaymentLink } from './paymentLink';

const PLATE = 'https://pay.example/pay.html?share=plate';

/**
 * By default the shop can receive payments and has a plate link, but no flag that says whether the
 * plate is bound.
 */
const shop = (changes: Partial<MerchantAccount>): MerchantAccount => ({
  merchant_id: 7,
  lianlian_sub_mchid: '4020',
  offline_static_pay_plate_pay_url: PLATE,
  ...changes,
});

// The flag comes in several forms: 'TRUE' and true count as bound, 0 as not bound, and a missing
// flag leads to a request with the id as text.
test.each<[string, Partial<MerchantAccount>, object]>([
  ['the shop has a printed code', { offline_static_pay_plate_bound: 'TRUE' }, { link: PLATE }],
  ['the shop has no printed code yet', {}, { askFor: '7' }],
  [
    'the printed code belongs to another shop',
    { offline_static_pay_plate_bound: 0 },
    { reason: expect.stringContaining('尚未与当前店铺绑定') },
  ],
  [
    "the shop can't receive payments yet",
    { offline_static_pay_plate_bound: true, lianlian_sub_mchid: ' ' },
    { reason: expect.stringContaining('进件') },
  ],
  [
    'the shop has no id',
    { offline_static_pay_plate_bound: true, merchant_id: 0 },
    { reason: '商家账户异常，无法生成收款码' },
  ],
])("shows the shop's payment code, or why there is none: %s", (_case, changes, source) => {
  expect(readPaymentLink(shop(changes))).toEqual(source);
});

test('adds the amount to the payment link', () => {
  expect(addAmountToLink(PLATE, ' 86.00 ')).toBe(`${PLATE}&amount=86.00`);
  expect(addAmountToLink('https://pay.example/7', '86')).toBe('https://pay.example/7?amount=86');
  expect(addAmountToLink(PLATE, ' ')).toBe(PLATE);
});
