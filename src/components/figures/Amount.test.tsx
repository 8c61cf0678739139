/*
 * Checks the text that `Amount` gives to screen readers, and that 万 is also visible after
 * abbreviated numbers.
 */
import { render } from '@testing-library/react-native';

import { Amount } from './Amount';

// Covers the limits: 268.5 rounds down to 268, a sum with float errors must not become 99, and
// 9999.99 stays below the limit for 万.
test.each<[string, React.ComponentProps<typeof Amount>]>([
  ['128.50 元', { value: '128.5' }],
  ['原价 28 元', { value: 20, formerPrice: 28, decimals: 'shortest' }],
  ['380 钻石', { value: 380, unit: '钻石' }],
  ['-12.00 元', { value: -12, showsSign: true }],
  ['268 张', { value: 268.5, unit: '张', decimals: 0 }],
  ['100 张', { value: 33.4 + 33.3 + 33.3, unit: '张', decimals: 0 }],
  ['12.35 万元', { value: 123_456.78, abbreviated: true }],
  ['9999.99 元', { value: 9999.99, abbreviated: true }],
  ['8.5%', { value: 8.5, unit: '%' }],
])('screen readers read an amount with its unit as one text: %s', (words, props) => {
  expect(render(<Amount {...props} />).getByLabelText(words)).toBeTruthy();
});

// An empty unit normally takes the path for plain numbers, which would drop the 万.
test.each(['l', 'm', 's', 'xs'] as const)('shows 万 after an abbreviated number in every font size: %s', (size) => {
  const { getByLabelText } = render(<Amount abbreviated unit="" decimals={1} size={size} value={32_000} />);
  expect(getByLabelText('3.2万')).toHaveTextContent('3.2万');
});
