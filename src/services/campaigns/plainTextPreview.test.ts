/*
 * Checks that tags within a sentence vanish without a gap while others leave a space, and that 72
 * characters stay whole but 73 are cut.
 */
import { plainTextPreview } from './plainTextPreview';

test('shortens an article to a preview of 72 characters without HTML', () => {
  const html =
    '<h3>退款</h3><p>已支付订单将<strong>原路退款</strong>，\n<span class="a">无需</span>申请。</p><section>当天<br>到账';
  expect(plainTextPreview(html)).toBe('退款 已支付订单将原路退款， 无需申请。 当天 到账');
  expect(plainTextPreview('<p>1.&nbsp;加入&ldquo;达人&rdquo;</p>')).toBe('1. 加入“达人”');
  expect(plainTextPreview('字'.repeat(72))).toHaveLength(72);
  expect(plainTextPreview('字'.repeat(73))).toBe(`${'字'.repeat(72)}…`);
});
