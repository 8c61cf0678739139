/*
 * Checks removed markup, decoded entities and joined spaces.
 */
import { stripHtmlToPlain } from './stripHtmlToPlain';

// "&amp;lt;" gives "<" because "&amp;" is decoded first, which leaves "&lt;" for the next step.
test.each([
  ['<style>p{}</style><p>满 30 元</p><p>可用</p>', '满 30 元 可用'],
  ['a&#99999999;b&#x4e2d;&quot;c&ldquo;', 'ab中"c“'],
  ['&amp;lt;', '<'],
  ['&emsp;&emsp;我的&rarr;钱包', '我的→钱包'],
  ['<!--[if gte mso 9]><xml><w:View>Normal</w:View></xml><![endif]--><p>1.&nbsp;实名</p>', '1. 实名'],
])('turns HTML into plain text: %s', (html, words) => expect(stripHtmlToPlain(html)).toBe(words));
