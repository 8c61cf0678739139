/*
 * Sends agreements through `agreementHtmlForRender` and `htmlToText`, so each row compares the
 * words that a reader ends up with, not the markup in between.
 */
import { htmlToText } from '../../../components/richText/htmlToText';
import { agreementHtmlForRender } from './agreementHtml';

// Escaping turns `&copy=2` into `&amp;copy=2`, which decodes to the same characters instead of
// `©=2`.
test.each([
  ['<p>一、合作</p><p>二、结算</p>', '一、合作\n二、结算'],
  ['一、合作\r\n佣金 < 5 元 & "税后" > 3 元', '一、合作\n佣金 < 5 元 & "税后" > 3 元'],
  ['不满 < 3 人时 > 取消', '不满 < 3 人时 > 取消'],
  ['联系 <service@lumora.example>\n二、结算', '联系 <service@lumora.example>\n二、结算'],
  ['见 <https://lumora.example/a>。\n二、结算', '见 <https://lumora.example/a>。\n二、结算'],
  ['见 https://lumora.example/a?id=1&copy=2', '见 https://lumora.example/a?id=1&copy=2'],
  [' \n ', ''],
  ['<p> </p><script>alert(1)</script>', ''],
  [null, ''],
])('shows the whole text of an agreement, with or without HTML tags: %j', (content, words) => {
  expect(htmlToText(agreementHtmlForRender(content))).toBe(words);
});
