// Measures a merchant's long lists on a slow phone: how soon their first rows appear, and whether scrolling stays
// smooth.
import { chromium, type Page } from '@playwright/test';

import { createStoredSession } from '../../e2e/fixtures';
import { ShopCatalogues } from '../../sandbox/goods/ShopCatalogues';
import { CounterOrders } from '../../sandbox/payment/CounterOrders';
import { findShopByOwner } from '../../sandbox/shops/shopList';
import { startSandbox, type Sandbox } from '../../sandbox/startSandbox';

const MERCHANT = '13800000002';
const ROWS = 5000;
const RUNS = 5;
const AIM_MS = 1000;

/** Imitate a slow phone: a processor four times slower than this one, 150 ms latency and 1.6 Mbit/s. */
const SLOWDOWN = 4;
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 };

/** The list scrolls fast, but not so fast that the rows would be unreadable. */
const SCROLL = { frames: 240, step: 30 };
/** A frame lasts 17 ms. After more than 34 ms, at least one frame was skipped. */
const LATE_MS = 34;

/** Fills the merchant's lists with data. Returns the screen of each list, and a text in its newest row. */
function fillLists({ server }: Sandbox): Record<string, { screen: string; row: string }> {
  const owner = server.users.findByPhone(MERCHANT)!;
  const customer = server.users.findByPhone('13800000001')!;
  const shop = findShopByOwner(owner.profile.uuid)!;
  const orders = server.getState(CounterOrders);
  const goods = server.getState(ShopCatalogues);
  customer.account.coupon_balance += ROWS;
  let newest = '';
  for (let index = ROWS; index > 0; index -= 1) {
    const paid = { customer, shop, amount: 20 + (index % 90), coupons: 1, method: 'combined' } as const;
    newest = orders.addPastOrder(paid, new Date(Date.now() - index * 60_000)).orderNo;
    goods.save(String(shop.id), {
      merchant_id: shop.id,
      goods_name: `第${index}件`,
      category_id: 1,
      original_price: 30,
      price: 20 + (index % 9),
      profit_rate: 0.05,
      stock_quantity: 100,
      support_pickup: true,
      support_instant_delivery: false,
    });
  }
  return {
    订单: { screen: 'ShopOfflineOrders', row: newest },
    商品: { screen: 'ShopGoods', row: '第1件' },
    明细: { screen: 'WalletDetails', row: '消费收款' },
  };
}

/** Returns the milliseconds from the tap on the home screen's icon until the row appears. */
async function measureOpening(page: Page, label: string, row: string): Promise<number> {
  const icon = page.getByRole('button', { name: label, exact: true });
  await icon.waitFor();
  return icon.evaluate((button, words) => {
    const start = performance.now();
    (button as HTMLElement).click();
    return new Promise<number>((resolve) => {
      const look = () => {
        if (document.getElementById('root')!.textContent.includes(words)) resolve(performance.now() - start);
        else requestAnimationFrame(look);
      };
      look();
    });
  }, row);
}

/** Goes back twice: below the list lies the entry screen of the business side. */
async function goHome(page: Page): Promise<void> {
  const back = page.getByRole('button', { name: '返回', exact: true });
  await back.click();
  await page.getByText('请选择入口').waitFor();
  await back.click();
}

/** Scrolls the list step by step, and returns how long each frame took, in milliseconds. */
function measureFrames({ frames, step }: typeof SCROLL): Promise<number[]> {
  let list = document.elementFromPoint(innerWidth / 2, innerHeight * 0.7)!;
  while (list.scrollHeight < list.clientHeight + 500 && list.parentElement) list = list.parentElement;
  return new Promise((resolve) => {
    const times: number[] = [];
    let before = performance.now();
    const move = (now: number) => {
      times.push(now - before);
      before = now;
      list.scrollBy(0, step);
      if (times.length < frames) requestAnimationFrame(move);
      else resolve(times.slice(1));
    };
    requestAnimationFrame(move);
  });
}

async function measureScrolling(page: Page): Promise<string> {
  const frames = await page.evaluate(measureFrames, SCROLL);
  const late = frames.filter((frame) => frame > LATE_MS).length;
  return `${late} of ${frames.length} frames late while scrolling, the longest ${Math.round(Math.max(...frames))} ms`;
}

async function slowDown(page: Page): Promise<void> {
  const phone = await page.context().newCDPSession(page);
  await phone.send('Network.enable');
  await phone.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  await phone.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

async function measure(): Promise<void> {
  const sandbox = await startSandbox({ webFolder: 'dist' });
  const lists = fillLists(sandbox);
  const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    geolocation: { latitude: 26.6505, longitude: 106.6262 },
    permissions: ['geolocation'],
  });
  await page.addInitScript((values) => Object.assign(localStorage, values), {
    '@app:agreement_accepted': 'true',
    ...createStoredSession(sandbox, MERCHANT),
  });
  // Define `__name` in the page: the compiler wraps functions in calls of this helper.
  await page.addInitScript('globalThis.__name = (work) => work');
  const data = Object.entries(lists).map(([label, { screen }], id) => ({
    id,
    label,
    icon_id: 'xgouwu',
    link_type: 'navigation',
    link_target: 'Buz',
    link_params: { screen },
  }));
  await page.route('**/api/public/shop-home-icons', (route) => route.fulfill({ json: { success: true, data } }));
  await page.goto(sandbox.origin);
  // Open each list once before measuring, so that its code is already loaded.
  for (const [label, { row }] of Object.entries(lists)) await measureOpening(page, label, row).then(() => goHome(page));

  await slowDown(page);
  console.log(`\nA merchant's lists of ${ROWS} rows on a slow phone and network, opened again`);
  for (const [label, { row }] of Object.entries(lists)) {
    const times: number[] = [];
    for (let run = 0; run < RUNS; run += 1) {
      times.push(await measureOpening(page, label, row));
      await goHome(page);
    }
    const median = times.toSorted((a, b) => a - b)[Math.floor(RUNS / 2)]!;
    await measureOpening(page, label, row);
    console.log(
      `  ${label}  first rows after ${Math.round(median)} ms (aim: ${AIM_MS}); ${await measureScrolling(page)} (aim: 0)`,
    );
    await goHome(page);
  }
  // Measure an empty page, too: other programs on this machine also delay frames.
  const empty = await browser.newPage();
  await empty.addInitScript('globalThis.__name = (work) => work');
  await empty.goto('about:blank');
  await empty.setContent('<div id="root" style="height: 20000px"></div>');
  await slowDown(empty);
  console.log(`  an empty page for comparison: ${await measureScrolling(empty)}`);
  await browser.close();
  await sandbox.close();
}

void measure();
