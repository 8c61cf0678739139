/*
 * Checks readBlocks from HTML string to finished blocks, covering structure, whitespace and what
 * is left out. Expected values are complete block lists, so an extra gap or picture fails a test
 * as surely as a missing one.
 */
import { readBlocks } from './readBlocks';

// Needed for `/2.jpg`, which has no host of its own.
jest.mock('../../platform/page/pageOrigin', () => ({ pageOrigin: () => 'https://lumora.example' }));

test('a description keeps its words, pictures, lists and links', () => {
  const html = `
    <h1>牛肉粉</h1>
    <div>汤底用 <b>牛骨
      <i>慢熬</i></b>&amp;热乎<br>
      <a href="https://lumora.example/1"><img src="//cdn.lumora.example/1.jpg" alt="一碗"></a>  </div>
    <p>&nbsp;</p>
    <ol><li>到店</li><li><p>扫码</p></li></ol>
    <img src="/2.jpg"><blockquote>节假日通用</blockquote>`;
  const words = (role: string, ...spans: object[]) => ({ kind: 'words', role, spans });
  // The `<p>` with just a hard blank becomes a gap, whereas plain whitespace between elements adds
  // nothing. `扫码` has the role of its inner `<p>`, `到店` that of the `<li>`.
  expect(readBlocks(html)).toEqual([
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

test('only preformatted text keeps its lines', () => {
  const lines = 'a {\n  b\n}';
  const words = (role: string, text: string) => ({ kind: 'words', role, spans: [{ text, code: true }] });
  // `<code>` changes the look but not the role, so the surrounding `<pre>` or `<p>` decides
  // whether line ends survive.
  expect(readBlocks(`<pre><code>\n${lines}\n</code></pre><p><code>${lines}</code></p>`)).toEqual([
    words('preformatted', lines),
    words('paragraph', 'a { b }'),
  ]);
});

test('nothing that runs, loads or asks gets through', () => {
  const html = `<script>alert(1)</script><style>p{}</style><iframe src="https://evil.example"></iframe>
    <form action="https://evil.example"><input name="密码"><button>登录</button></form>
    <img src="x" onerror="alert(1)"><img src="javascript:alert(1)"><svg onload="alert(1)"></svg>
    <p onclick="alert(1)"><a href=" java&#10;script:alert(1)">点我</a><a href="data:text/html,1">再点</a></p>`;
  // Both links lose their targets, yet their words remain as two spans, since neighbouring spans
  // are not merged.
  expect(readBlocks(html)).toEqual([{ kind: 'words', role: 'paragraph', spans: [{ text: '点我' }, { text: '再点' }] }]);
});
