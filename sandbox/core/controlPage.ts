/*
 * Serves an HTML page that steers a running LocalServer, together with the endpoints behind its
 * buttons. Every GET renders the page anew from the server's events, printed messages and logged
 * requests. A click calls `steer` in the page's script, which sends its request to one of the
 * endpoints and then reloads, so the page shows the changed state.
 */
import type { FakeReply } from './fakeReplies';
import type { LocalServer } from './LocalServer';
import { ok, textReply } from './replies';

/** The page on which developers trigger events, choose fake replies, and see SMS codes and requests. */
export const CONTROL_PAGE_PATH = '/sandbox';

/**
 * The key is the button's label, and the value goes to `FakeReplies` as it stands. Without `path`
 * and `method`, each entry matches all requests. Only the last one runs out, after one request.
 */
const FAKE_REPLY_BUTTONS: Record<string, FakeReply> = {
  每次回答慢两秒: { delayMs: 2000 },
  不回答: { silent: true },
  断线: { lost: true },
  '服务器错误（500）': { status: 500 },
  '拒绝，不说原因': { body: { success: false } },
  '登录已失效（401），一次': { status: 401, times: 1 },
};

export function addControlPage(server: LocalServer): void {
  // An unknown label makes `triggerEvent` throw.
  server.addRoute(`POST ${CONTROL_PAGE_PATH}/events`, ({ body }) =>
    ok(server.triggerEvent((body as { label: string }).label)),
  );

  server.addRoute(`GET ${CONTROL_PAGE_PATH}`, () => textReply(renderPage(server), 'text/html; charset=utf-8'));

  // Replies add up and the first match wins, so one without `times` stays in force until the
  // DELETE route clears the list.
  server.addRoute(`POST ${CONTROL_PAGE_PATH}/answers`, ({ body }) => ok(server.fakeReplies.add(body as FakeReply)));

  server.addRoute(`DELETE ${CONTROL_PAGE_PATH}/answers`, () => ok(server.fakeReplies.clear()));
}

/**
 * Attributes that contain JSON stand in single quotes, because JSON itself uses double quotes. The
 * Set leaves one heading per area.
 */
const renderPage = ({ printedMessages, requests, events }: LocalServer) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>本地平台</title>
<style>
  body { font: 15px/1.6 system-ui; max-width: 44em; margin: 2em auto; padding: 0 1em; color: #211c18; background: #faf8f6 }
  button { font: inherit; margin: 0 6px 6px 0; padding: 6px 14px; border: 1px solid #ece7e2; border-radius: 99px; background: #fff }
  h3 { margin: 12px 0 4px; font-size: 14px; color: #6a625b }
  li { overflow-wrap: anywhere } code { font-size: 13px }
</style>
<h1>本地平台</h1>
<h2>服务器怎么回答</h2>
<button onclick="steer('answers', 'DELETE')">正常</button>${Object.entries(FAKE_REPLY_BUTTONS)
  .map(([label, answer]) => `<button onclick='steer("answers", "POST", ${JSON.stringify(answer)})'>${label}</button>`)
  .join('')}
<h2>让它发生</h2>
${[...new Set([...events.values()].map(({ area }) => area))].map((area) => `<h3>${area}</h3>${renderEventButtons(events, area)}`).join('')}
<h2>短信验证码和提示</h2><ul>${renderLines(printedMessages)}</ul>
<h2>最近的请求</h2><ul>${renderLines(requests.map(({ method, path, status }) => `${method} ${path} → ${status || '…'}`))}</ul>
<script>
  async function steer(what, method, body) {
    await fetch('${CONTROL_PAGE_PATH}/' + what, {
      method, headers: { 'Content-Type': 'application/json' }, body: body && JSON.stringify(body),
    });
    location.reload();
  }
</script></html>`;

/**
 * The label alone identifies an event, as the key of the map. The area only groups the buttons.
 */
const renderEventButtons = (events: LocalServer['events'], area: string) =>
  [...events]
    .filter(([, event]) => event.area === area)
    .map(([label]) => `<button onclick='steer("events", "POST", ${JSON.stringify({ label })})'>${label}</button>`)
    .join('');

/** Renders the last 50 lines, newest first. */
const renderLines = (lines: string[]) =>
  lines
    .slice(-50)
    .toReversed()
    .map((line) => `<li><code>${line.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</code></li>`)
    .join('') || '<li>还没有</li>';
