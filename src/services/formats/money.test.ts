import { cleanAmountText, floorToCents, formatYuan, parseAmount, subtractYuan, toCents } from './money';

test.each([
  [0, 0],
  [0.005, 1],
  [0.125, 13],
  // In binary, 1.005 is slightly smaller than written. It must be rounded up all the same.
  [1.005, 101],
  [8.345, 835],
  [4.35, 435],
  [1.1 + 2.2, 330],
  [1e-7, 0],
  [268.5, 26850],
  [999999999999, 99999999999900],
  [-12.5, -1250],
])('rounds an amount in yuan to whole cents: %d', (yuan, cents) => {
  expect(toCents(yuan)).toBe(cents);
});

test.each([
  [268.507, 268.5],
  [30.299999999999997, 30.3],
  [0.0067, 0],
])('rounds a balance down to whole cents: %d', (balance, available) => {
  expect(floorToCents(balance)).toBe(available);
});

test.each([
  [100.1, 30.3, 69.8],
  [50.01, 50, 0.01],
  [0.3, 0.1, 0.2],
  // Both parts must add up to the whole, even if one of them has three decimals.
  [100, 0.125, 99.87],
])('subtracts amounts of money without rounding errors: %d - %d', (yuan, taken, left) => {
  expect(subtractYuan(yuan, taken)).toBe(left);
});

test.each([
  [0, '¥0.00'],
  [12.5, '¥12.50'],
  [1.005, '¥1.01'],
  [1234567.891, '¥1234567.89'],
])('shows an amount of money with two decimals: %d', (yuan, text) => {
  expect(formatYuan(yuan)).toBe(text);
});

test.each([
  ['¥1,234.5元', '1234.5', 1234.5],
  ['1.2.3', '1.23', 1.23],
  ['0.129', '0.12', 0.12],
  ['12.', '12.', 12],
  ['.5', '.5', 0.5],
  ['.', '.', 0],
  ['１２．５', '12.5', 12.5],
  ['12。5', '12.5', 12.5],
  ['-8', '8', 8],
  ['一百', '', 0],
])('removes invalid characters from a typed amount: %s', (typed, kept, amount) => {
  expect(cleanAmountText(typed)).toBe(kept);
  expect(parseAmount(kept)).toBe(amount);
});
