// Measures how soon a conversation of 10,000 messages shows its newest message, and whether the list jumps while older
// messages load.
import { chromium } from '@playwright/test';

import { createStoredSession } from '../../e2e/fixtures';
import { Chat, textContent } from '../../sandbox/chat/Chat';
import { startSandbox } from '../../sandbox/startSandbox';

const MESSAGES = 10_000;
const RUNS = 11;
const AIM_MS = 300;
const STEPS = 200;
const STEP = 120;

async function measure(): Promise<void> {
  const sandbox = await startSandbox({ webFolder: 'dist' });
  const chat = sandbox.server.getState(Chat);
  const now = Math.floor(Date.now() / 1000);
  for (let index = 1; index <= MESSAGES; index += 1) {
    const [from, to] = index % 3 ? ['person-tang', 'person-lin'] : ['person-lin', 'person-tang'];
    chat.write(
      from,
      { userID: to },
      textContent(`第${index}句。${'说来话长，'.repeat(index % 9)}`),
      now - MESSAGES + index,
    );
  }

  const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript((values) => Object.assign(localStorage, values), {
    '@app:agreement_accepted': 'true',
    ...createStoredSession(sandbox, '13800000001'),
  });
  // Define `__name` in the page: the compiler wraps functions in calls of this helper.
  await page.addInitScript('globalThis.__name = (work) => work');
  await page.goto(sandbox.origin);
  await page.getByRole('tab', { name: '消息' }).click();
  const row = page.getByRole('button', { name: /^唐果/ });

  const times: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    await row.waitFor();
    times.push(await row.evaluate(measureOpening, `第${MESSAGES}句`));
    if (run < RUNS - 1) await page.getByRole('button', { name: '返回' }).click();
  }
  const [first = 0, ...later] = times;
  const median = later.toSorted((a, b) => a - b)[Math.floor(later.length / 2)]!;
  console.log(
    `\nA conversation of ${MESSAGES} messages, from the tap until its newest message stops moving (aim: ${AIM_MS} ms)`,
  );
  console.log(`  ${'first time, including its code'.padEnd(38)}${Math.round(first)} ms`);
  console.log(`  ${'later times, median'.padEnd(38)}${Math.round(median)} ms`);

  await page.getByRole('log').hover();
  let largest = 0;
  for (let step = 0; step < STEPS; step += 1) {
    await page.evaluate(noteMiddleRow);
    await page.mouse.wheel(0, -STEP);
    largest = Math.max(largest, await page.evaluate(measureJump, STEP));
  }
  console.log(`  ${'largest jump while scrolling back'.padEnd(38)}${Math.round(largest)} points`);
  await browser.close();
  await sandbox.close();
}

/**
 * Opens the conversation. Returns the milliseconds until its newest message is visible and hasn't moved for three
 * frames.
 */
function measureOpening(row: Element, newest: string): Promise<number> {
  const start = performance.now();
  (row as HTMLElement).click();
  return new Promise((resolve) => {
    let place = 0;
    let still = 0;
    const look = () => {
      const log = document.querySelector('[role=log]');
      const found = [...(log?.querySelectorAll('[data-index]') ?? [])].findLast((each) =>
        each.textContent.includes(newest),
      );
      const top = found?.getBoundingClientRect().top ?? 0;
      const inSight = found !== undefined && top > 0 && top < innerHeight;
      still = inSight && top === place ? still + 1 : 0;
      place = top;
      if (still === 3) resolve(performance.now() - start);
      else requestAnimationFrame(look);
    };
    look();
  });
}

declare const noted: { row: Element; top: number };

function noteMiddleRow(): void {
  const log = document.querySelector('[role=log]')!;
  const middle = log.getBoundingClientRect().top + log.clientHeight / 2;
  const row = [...log.querySelectorAll('[data-index]')].find((each) => each.getBoundingClientRect().bottom > middle)!;
  Object.assign(globalThis, { noted: { row, top: row.getBoundingClientRect().top } });
}

/**
 * Watches the row in the middle while the list scrolls by `step` pixels. Returns by how many pixels the row jumps back,
 * or moves too far. A row that only lags behind doesn't count, because a busy machine skips frames.
 *
 * Reads the position after each frame: before that, the list may still correct it.
 */
async function measureJump(step: number): Promise<number> {
  const drawn = () =>
    new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.addEventListener('message', resolve, { once: true });
      port1.start();
      requestAnimationFrame(() => port2.postMessage(undefined));
    });
  let largest = 0;
  const look = async (before: number) => {
    await drawn();
    const now = noted.row.getBoundingClientRect().top - noted.top;
    largest = Math.max(largest, before - now, now - step);
    return now;
  };
  let moved = 0;
  for (let frame = 0; frame < 30 && moved < step; frame += 1) moved = await look(moved);
  moved = await look(moved);
  return Math.max(largest, Math.abs(moved - step));
}

void measure();
