/*
 * Tests an agent's pages in the business area: dividends, empty lists, retries and withdrawals.
 * Some tests work directly on the state of the sandbox server, for example to pay an order, and
 * compare it with what the page shows. Others replace replies through fakeReplies, which has to
 * happen before the page sends the request in question. All of them run as the same signed-in
 * agent.
 */
import type { Page } from '@playwright/test';

import { AgentLedger } from '../sandbox/agent/AgentLedger';
import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { findShopByOwner } from '../sandbox/shops/shopList';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000003' });

/**
 * Chooses the agent's role and waits for the region, which shows that the page has received its
 * data. The name ends in a comma because the button's label continues after the role, and
 * Playwright matches parts of a name.
 */
async function openWorkbench(page: Page): Promise<void> {
  await reloadAndOpenScreen(page, 'Buz');
  await page.getByRole('button', { name: '代理商，' }).click();
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible();
}

/**
 * The app's main tabs may still be in the page beneath the agent's, and 我的 can occur in both sets.
 * The last match is the one on top.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).last();

test('shows an agent their dividend from a new payment in their region', async ({ page, sandbox }) => {
  const { server } = sandbox;
  await openWorkbench(page);
  // Visit this tab before the payment, so that the later visit has to show the new balance and not
  // figures loaded now.
  await tab(page, '我的').click();
  await expect(page.getByText('代理商识别码：LMRAG')).toBeVisible();

  const orders = server.getState(CounterOrders);
  const customer = server.users.findByPhone('13800000001')!;
  const shop = findShopByOwner('person-chen')!;
  // The order is paid inside the server, not through the page, so the app has to load the new
  // figures when a tab is opened. The expected 4.30 is 1.5 percent of 286.6, which is 4.299,
  // rounded to cents.
  orders.pay(orders.create({ customer, shop, amount: 286.6, coupons: 0, method: 'wechat' }, 'dinner'));

  await tab(page, '首页').click();
  await expect(page.getByRole('button', { name: '线下订单分红' }).first()).toContainText('+¥4.30');
  await tab(page, '我的').click();
  await page.getByRole('button', { name: '钱包' }).click();
  // Read after the payment, this balance already contains the dividend, and the test needn't know
  // what the ledger held before.
  const balance = server.getState(AgentLedger).balanceOf(server.users.findByPhone('13800000003')!);
  await expect(page.getByText(`¥${balance.toFixed(2)}`)).toBeVisible();
});

test('shows a new agent empty lists when the server reports missing records as an error', async ({ page, sandbox }) => {
  for (const path of ['/user/buz/agent-wallet-ledger', '/user/buz/agent-region-shops'])
    sandbox.server.fakeReplies.add({ path, body: { success: false, message: '未查询到记录' } });
  await openWorkbench(page);
  await expect(page.getByText('暂无账变记录')).toBeVisible();
  await page.getByRole('link', { name: '查看全部' }).click();
  await expect(page.getByText('暂无交易记录')).toBeVisible();
  await page.goBack();
  await tab(page, '店铺').click();
  await expect(page.getByText('暂无店铺')).toBeVisible();
  // The app must show the server's message, too: it may be the reason, such as a region that has been closed.
  await expect(page.getByText('未查询到记录')).toBeVisible();
  await tab(page, '统计').click();
  await expect(page.getByText('较昨日 持平')).toBeVisible();
});

test('loads both parts of the agent’s home page again when the agent retries one of them', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'Buz');
  await expect(page.getByText('代理商数据中心')).toBeVisible();
  const { fakeReplies } = sandbox.server;
  // The first of these requests decides whether the user may open the agent's pages.
  fakeReplies.add({ path: '/user/buz/agent-status', delayMs: 1, times: 1 });
  // Entries for the same path are used in the order in which they were added. The one above is
  // used up after one request, and from then on this one makes the status fail on the home page.
  fakeReplies.add({ path: '/user/buz/agent-status', status: 500 });
  fakeReplies.add({ path: '/user/buz/agent-wallet-ledger', status: 500 });
  await page.getByRole('button', { name: '代理商，' }).click();
  const retry = page.getByRole('button', { name: '重试' });
  await expect(retry).toHaveCount(2);
  // Remove the faults before the press, or the new requests would fail as well. A press on one of
  // the two buttons must then make both disappear.
  fakeReplies.clear();
  await retry.first().click();
  await expect(retry).toHaveCount(0);
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible();
});

test('opens the agent’s withdrawal page even if the balance can’t be loaded', async ({ page, sandbox }) => {
  sandbox.server.fakeReplies.add({ path: '/user/buz/agent-wallet', status: 500 });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'AgentWallet' });
  await page.getByRole('button', { name: '提现' }).click();
  await expect(page.getByRole('heading', { name: '提现' })).toBeVisible();
  // An unknown balance isn't a balance of zero, so the app must not claim that there is nothing to
  // withdraw. The heading is awaited first, because a count of 0 would also be true before the
  // page opens.
  await expect(page.getByText('当前无可提现金额')).toHaveCount(0);
});

test('sends the full ID number with a withdrawal account although the form masks it', async ({ page, sandbox }) => {
  const { idCard = '' } = sandbox.server.users.findByPhone('13800000003')!.realName!;
  await reloadAndOpenScreen(page, 'Buz', { screen: 'BuzAddAgentWithdrawAccount' });
  const shown = page.getByLabel('身份证号（法人）');
  // An ID number of 18 characters appears as its first 4, ten asterisks and its last 4. The
  // request checked at the end must contain the real characters instead.
  await expect(shown).toHaveValue(`${idCard.slice(0, 4)}**********${idCard.slice(-4)}`);
  await page.getByLabel('银行卡号').fill('6222600012345671234');
  await expect(page.getByLabel('开户银行', { exact: true })).toHaveValue('黔中银行');
  await page.getByLabel('联行号（仅数字）').fill('310520115001');
  await page.getByLabel('支行名称').fill('黔中银行贵阳支行');
  // Start to wait before the press, since a request sent earlier would be missed. The promise is
  // awaited only after the press that triggers it.
  const adding = page.waitForRequest('**/agent-withdraw-account/add');
  await page.getByRole('button', { name: '提交' }).click();
  expect((await adding).postDataJSON()).toMatchObject({ idCard });
});
