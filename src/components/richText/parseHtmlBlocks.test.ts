/*
 * Runs HTML samples through parseHtmlBlocks and compares the resulting blocks with literals, in
 * two tests just their joined text. Nothing but the page origin is mocked, so element handling,
 * line building and address checks are exercised together. No state passes from one test to the
 * next.
 */
import { parseHtmlBlocks } from './parseHtmlBlocks';

// The path `/2.jpg` is completed with this origin, so the second picture's expected address
// depends on it.
jest.mock('../../platform/page/pageOrigin', () => ({ pageOrigin: () => 'https://lumora.example' }));

test('shows the text, pictures, lists and links of an HTML description', () => {
  // Indentation between elements leaves no trace because a blank at the start of a line is
  // dropped. The `<br>` before the linked image vanishes too: the picture ends the line, and
  // trimming cuts the break after `&热乎`.
  const html = `
    <h1>牛肉粉</h1>
    <div>汤底用 <b>牛骨
      <i>慢熬</i></b>&amp;热乎<br>
      <a href="https://lumora.example/1"><img src="//cdn.lumora.example/1.jpg" alt="一碗"></a>  </div>
    <p>&nbsp;</p>
    <ol><li>到店</li><li><p>扫码</p></li></ol>
    <img src="/2.jpg"><blockquote>节假日通用</blockquote>`;
  const words = (role: string, ...spans: object[]) => ({ kind: 'words', role, spans });
  // `toEqual` ignores undefined properties, so an absent `link`, `size` or `start` needs no
  // mention here.
  expect(parseHtmlBlocks(html)).toEqual([
    words('heading1', { text: '牛肉粉' }),
    words(
      'text',
      { text: '汤底用 ' },
      { text: '牛骨 ', strong: true },
      { text: '慢熬', strong: true },
      { text: '&热乎' },
    ),
    { kind: 'picture', uri: 'https://cdn.lumora.example/1.jpg', label: '一碗', link: 'https://lumora.example/1' },
    { kind: 'gap' },
    { kind: 'list', ordered: true, items: [[words('text', { text: '到店' })], [words('paragraph', { text: '扫码' })]] },
    { kind: 'picture', uri: 'https://lumora.example/2.jpg' },
    { kind: 'quote', blocks: [words('text', { text: '节假日通用' })] },
  ]);
});

test('keeps the line breaks of preformatted HTML', () => {
  const lines = 'a {\n  b\n}';
  const words = (role: string, text: string) => ({ kind: 'words', role, spans: [{ text, code: true }] });
  // The line break right after `<code>` goes because the line is still empty, the one before
  // `</code>` when the line is trimmed. In the paragraph, each run of whitespace becomes one
  // space.
  expect(parseHtmlBlocks(`<pre><code>\n${lines}\n</code></pre><p><code>${lines}</code></p>`)).toEqual([
    words('preformatted', lines),
    words('paragraph', 'a { b }'),
  ]);
});

// `<10` doesn't look like a tag, so the first text counts as plain: its leading blank line goes,
// `<` is escaped and line ends become `<br>`, while `&nbsp;` is still decoded. One `<b>` makes the
// second text HTML, where a line end is just a space.
test.each([
  ['\n一、退款\r\n1. 打开订单\n\n二、满<10元&nbsp;不退', '一、退款\n1. 打开订单\n\n二、满<10元\u00a0不退'],
  ['<b>一、退款</b>\n1. 打开订单', '一、退款 1. 打开订单'],
])('keeps line breaks only in texts without HTML tags: %j → %j', (text, words) => {
  const [block, ...others] = parseHtmlBlocks(text);
  expect(others).toEqual([]);
  // Any other kind of block, or none, gives false and fails the comparison.
  expect(block?.kind === 'words' && block.spans.map((span) => span.text).join('')).toBe(words);
});

test('shows underlined and struck-through text, however the HTML marks it', () => {
  // The blank after `乙方：` survives because underlined non-breaking spaces are not trimmed, unlike
  // the ordinary space behind it. Both decorations of `旧` are found by separate searches of the
  // style.
  const html = `原价<strike>199</strike>元，<span style="color: red; text-decoration: line-through;">159</span>，<del><b>99</b></del>，<u>不退</u><ins>不换</ins><span style="text-decoration: underline; text-decoration: line-through underline">旧</span><time datetime="2026-12-31">月底</time><cite>止</cite>
    <details><summary>须知</summary>见<abbr title="有限公司">公司</abbr>说明</details>
    <address>宽窄巷子</address><aside><q>好吃</q></aside><div>乙方：<u>&nbsp;&nbsp;</u> </div>
    <picture><source srcset="https://lumora.example/1.webp"><img src="https://lumora.example/1.jpg"></picture>`;
  const line = (...spans: object[]) => ({ kind: 'words', role: 'text', spans });
  expect(parseHtmlBlocks(html)).toEqual([
    line(
      { text: '原价' },
      { text: '199', struck: true },
      { text: '元，' },
      { text: '159', struck: true },
      { text: '，' },
      { text: '99', strong: true, struck: true },
      { text: '，' },
      { text: '不退', underlined: true },
      { text: '不换', underlined: true },
      { text: '旧', underlined: true, struck: true },
      { text: '月底' },
      { text: '止' },
    ),
    line({ text: '须知' }),
    line({ text: '见' }, { text: '公司' }, { text: '说明' }),
    line({ text: '宽窄巷子' }),
    line({ text: '好吃' }),
    line({ text: '乙方：' }, { text: '\u00a0\u00a0', underlined: true }),
    { kind: 'picture', uri: 'https://lumora.example/1.jpg' },
  ]);
});

test('keeps the text inside unknown HTML elements', () => {
  // With real tags around it, a name in angle brackets is read as an unknown element: the name is
  // lost, the words behind it stay.
  const html = `<fieldset><legend>合同</legend>自<st1:chsdate year="2026">5月1日</st1:chsdate>起<o:p></o:p></fieldset>
    <p>联系 <service@lumora.example>，电话 400</p><p>甲方 <Lumora>，乙方</p><p>终止</p>`;
  const texts = parseHtmlBlocks(html).map(
    (block) => block.kind === 'words' && block.spans.map(({ text }) => text).join(''),
  );
  expect(texts).toEqual(['合同', '自5月1日起', '联系 ，电话 400', '甲方 ，乙方', '终止']);
});

test('removes scripts, forms and unsafe links from HTML', () => {
  const html = `<script>alert(1)</script><style>p{}</style><iframe src="https://evil.example"></iframe>
    <form action="https://evil.example"><input name="密码"><button>登录</button></form>
    <img src="x" onerror="alert(1)"><img src="javascript:alert(1)"><svg onload="alert(1)"></svg>
    <p onclick="alert(1)"><a href=" java&#10;script:alert(1)">点我</a><a href="data:text/html,1">再点</a></p>`;
  // A refused address costs a link its target but not its words, whereas an image without an
  // address yields no block at all.
  expect(parseHtmlBlocks(html)).toEqual([
    { kind: 'words', role: 'paragraph', spans: [{ text: '点我' }, { text: '再点' }] },
  ]);
});
