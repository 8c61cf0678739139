/*
 * Serves one HTML page for controlling the platform and takes the requests that its buttons send.
 * Each button runs the page's own `steer` script, which sends JSON to the events or answers path
 * and then reloads, so both lists are rendered again from the platform's current state. Nothing is
 * stored here: answers go to `platform.faked`, and events run through `platform.happen`.
 */
import type { FakedAnswer } from './fakedAnswers';
import type { Platform } from './Platform';
import { ok, text } from './replies';

/** Where a person steers the platform and sees what it has to tell. */
export const STEERING_PATH = '/sandbox';

/**
 * Each key is a button's text, and its value is sent as the JSON body of the POST to the answers
 * path. The page puts that JSON into a single-quoted attribute, so a value must not contain an
 * apostrophe.
 */
const CHOICES: Record<string, FakedAnswer> = {
  每次回答慢两秒: { delayMs: 2000 },
  不回答: { silent: true },
  断线: { lost: true },
  '服务器错误（500）': { status: 500 },
  '拒绝，不说原因': { body: { success: false } },
  '登录已失效（401），一次': { status: 401, times: 1 },
};

export function steering(platform: Platform): void {
  platform.route(`POST ${STEERING_PATH}/events`, ({ body }) => ok(platform.happen((body as { label: string }).label)));

  platform.route(`GET ${STEERING_PATH}`, () => text(page(platform), 'text/html; charset=utf-8'));

  platform.route(`POST ${STEERING_PATH}/answers`, ({ body }) => ok(platform.faked.add(body as FakedAnswer)));

  platform.route(`DELETE ${STEERING_PATH}/answers`, () => ok(platform.faked.clear()));
}

/**
 * The `Set` gives each area one heading, in the order of its first event: areas A, B, A become the
 * headings A and B. A request whose status is still 0 or unset shows "…".
 */
const page = ({ told, requests, events }: Platform) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>本地平台</title>
<style>
  body { font: 15px/1.6 system-ui; max-width: 44em; margin: 2em auto; padding: 0 1em; color: #211c18; background: #faf8f6 }
  button { font: inherit; margin: 0 6px 6px 0; padding: 6px 14px; border: 1px solid #ece7e2; border-radius: 99px; background: #fff }
  h3 { margin: 12px 0 4px; font-size: 14px; color: #6a625b }
  li { overflow-wrap: anywhere } code { font-size: 13px }
</style>
<h1>本地平台</h1>
<h2>服务器怎么回答</h2>
<button onclick="steer('answers', 'DELETE')">正常</button>${Object.entries(CHOICES)
  .map(([label, answer]) => `<button onclick='steer("answers", "POST", ${JSON.stringify(answer)})'>${label}</button>`)
  .join('')}
<h2>让它发生</h2>
${[...new Set([...events.values()].map(({ area }) => area))].map((area) => `<h3>${area}</h3>${buttons(events, area)}`).join('')}
<h2>短信验证码和提示</h2><ul>${rows(told)}</ul>
<h2>最近的请求</h2><ul>${rows(requests.map(({ method, path, status }) => `${method} ${path} → ${status || '…'}`))}</ul>
<script>
  async function steer(what, method, body) {
    await fetch('${STEERING_PATH}/' + what, {
      method, headers: { 'Content-Type': 'application/json' }, body: body && JSON.stringify(body),
    });
    location.reload();
  }
</script></html>`;

/**
 * The label is the event's key in the map as well as the button's text.
 */
const buttons = (events: Platform['events'], area: string) =>
  [...events]
    .filter(([, event]) => event.area === area)
    .map(([label]) => `<button onclick='steer("events", "POST", ${JSON.stringify({ label })})'>${label}</button>`)
    .join('');

/** The newest first. */
const rows = (lines: string[]) =>
  lines
    .slice(-50)
    .toReversed()
    .map((line) => `<li><code>${line.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</code></li>`)
    .join('') || '<li>还没有</li>';
