import { textReply } from '../core/replies';

interface OtherAppPage {
  title: string;
  /** The brand colour of the other app. */
  color: string;
  body: string;
  /**
   * JavaScript of the page. The object `handed` contains what our app has sent, and `answer(…)` returns a result to our
   * app.
   */
  script?: string;
}

/** Returns a page that imitates another app, such as Alipay. It covers our app until the user answers or goes back. */
export const createOtherAppPage = ({ title, color, body, script = '' }: OtherAppPage) =>
  textReply(
    `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>
  * { box-sizing: border-box }
  body { margin: 0; min-height: 100vh; padding: 12px 28px 40px; display: flex; flex-direction: column; align-items: center;
    font: 16px/1.6 system-ui, 'Noto Sans CJK SC', sans-serif; color: #1c1c1e; background: #fff; text-align: center }
  button { font: inherit; cursor: pointer }
  #back { align-self: flex-start; border: 0; padding: 8px 0; background: none; color: #576b95; font-size: 14px }
  h1 { margin: 56px 0 4px; font-size: 21px }
  p { margin: 0; color: #8a8a8e; font-size: 14px; overflow-wrap: anywhere }
  main { width: 100%; max-width: 340px; margin-top: 32px; display: grid; gap: 12px }
  label { display: flex; align-items: center; gap: 12px; padding: 12px 16px; border-radius: 12px; background: #f5f5f7; text-align: left }
  label span { flex: 1 } label small { display: block; color: #8a8a8e } input { width: 20px; height: 20px; accent-color: ${color} }
  .card { padding: 16px; border-radius: 12px; background: #f5f5f7; text-align: left; overflow-wrap: anywhere }
  .card img { float: right; width: 56px; height: 56px; margin-left: 12px; border-radius: 6px; object-fit: cover }
  .main, .other { height: 48px; border: 0; border-radius: 10px; font-weight: 600 }
  .main { background: ${color}; color: #fff } .other { background: #f2f2f4; color: #1c1c1e }
</style>
<button id="back">‹ 返回 Lumora</button>
${body}
<script>
  const handed = Object.fromEntries(new URLSearchParams(location.hash.slice(1)));
  const answer = (answer) => parent.postMessage({ answer }, '*');
  const at = (id) => document.getElementById(id);
  at('back').onclick = () => answer();
  ${script}
</script></html>`,
    'text/html; charset=utf-8',
  );
