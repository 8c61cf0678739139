/*
 * Pins down what counts as visible content: words or a picture at any depth, but not gaps, dropped
 * elements or a value that is no string.
 */
import { hasHtmlContent } from './htmlToText';

const PICTURE = '<img src="https://lumora.example/1.jpg">';

test.each([
  ['<p>一、合作</p>', true],
  ['<ul>一、合作</ul>', true],
  [`<p>${PICTURE}</p>`, true],
  [`<table><tr><td>&nbsp;</td><td>${PICTURE}</td></tr></table>`, true],
  ['<p><br></p><ul><li>&nbsp;</li></ul><blockquote></blockquote>', false],
  ['<p> </p><script>alert(1)</script>', false],
  [undefined, false],
])('recognises whether an HTML text has visible content: %j → %j', (html, isThere) =>
  expect(hasHtmlContent(html)).toBe(isThere),
);
