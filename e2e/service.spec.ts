/*
 * Tests the customer service chat from the customer's side, while the sandbox server plays the
 * queue, the agents and the message store. The tests move a session along by triggering named
 * server events, and they read or write the agent's side directly through the Chat state. Most
 * follow the same path: open the service screen, ask for an agent, wait for the queue notice, then
 * trigger the event that makes an agent answer. Between these steps they bring in forged messages,
 * broken connections, late responses and restarts, and check that messages are neither lost nor
 * doubled.
 */
import type { FileChooser, Page } from '@playwright/test';

import { Chat, textContent } from '../sandbox/chat/Chat';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

/**
 * The app asks the server for news only every 12 seconds. With this shorter timeout, a test passes only if a chat
 * message has told the app before.
 */
const SOONER_THAN_POLLING = { timeout: 10_000 };

const messageField = (page: Page) => page.getByRole('textbox', { name: '输入消息' });

/**
 * The double click is deliberate. Tests that count a message afterwards also prove that two quick
 * presses send it only once.
 */
async function sendMessage(page: Page, words: string) {
  await messageField(page).fill(words);
  await page.getByRole('button', { name: '发送', exact: true }).dblclick();
}

/** Returns the texts and image addresses that the agent has received from the customer, newest first. */
const getReceived = (chat: Chat, agent: string) =>
  chat
    .getHistory(agent, 'c2c_person-lin', 20)
    .filter(({ isSelf }) => !isSelf)
    .map(
      ({ textElem, imageElem }) => (textElem as { text: string } | undefined)?.text ?? imageElem?.imageList?.[0]?.url,
    );

/**
 * Starts from the home page with a full page load, so calling this a second time in a test also
 * restarts the app. It returns once the message field is visible, which means that callers can
 * write at once.
 */
async function openService(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '帮助中心' }).click();
  await page.getByRole('button', { name: '联系客服' }).click();
  await expect(messageField(page)).toBeVisible();
}

test('asks a signed-out user to sign in before a chat with customer service', async ({ page, context }) => {
  await openService(page);
  await sendMessage(page, '请问如何退款');
  await expect(page.getByText(/申请退款|退款/).last()).toBeVisible();
  // The hint about contacting an agent must appear without the network, so the app has to produce
  // it by itself.
  await context.setOffline(true);
  await sendMessage(page, '人工');
  await expect(page.getByText('点击下方的"联系人工"按钮，即可连接在线人工客服。')).toBeVisible();
  // Asking for an agent is tested online again, so that the sign-in page is the answer to the
  // missing account and not to the missing connection.
  await context.setOffline(false);
  await page.getByRole('button', { name: '联系人工客服' }).click();
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
});

test('shows built-in common questions until those from the server have loaded', async ({ page, sandbox }) => {
  let sendResponse = () => {};
  // The executor of a promise runs at once, so sendResponse already holds the real resolve
  // function when it is called below. Until then the reply is held back.
  sandbox.server.fakeReplies.add({ path: '/help', after: new Promise((resolve) => (sendResponse = resolve)) });
  await reloadAndOpenScreen(page, 'Service');
  const builtInQuestion = page.getByRole('button', { name: '如何联系商家？' });
  await expect(builtInQuestion).toBeVisible();
  sendResponse();
  await expect(page.getByRole('button', { name: '换了手机号怎么办？' })).toBeVisible();
  await expect(builtInQuestion).toBeHidden();
});

test.describe('customer service', () => {
  test.use({ signedInAs: '13800000001' });

  test('keeps the chat with customer service open after a forged message that it has ended', async ({
    page,
    sandbox,
  }) => {
    // Gives the test the agent's view of the conversation, independent of what the page displays.
    const chat = sandbox.server.getState(Chat);
    await openService(page);
    await page.getByRole('button', { name: '联系人工客服' }).dblclick();
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toBeVisible();
    // Written while the customer is still in the queue. The app has to keep this message and
    // deliver it when an agent takes over.
    await sendMessage(page, '我的退款没有到账');
    sandbox.server.triggerEvent('现在就接待');
    await expect(page.getByText('您好，请问有什么可以帮您？')).toBeVisible();
    // The double click on the contact button must not lead to two sessions, which would greet the
    // customer twice.
    await expect(page.getByText('客服立夏将为您服务！')).toHaveCount(1);
    // Looks at the agent's history, because the customer's own page would show the message even if
    // it had not been delivered. Other kinds of messages have no text element, hence the search
    // for one matching entry.
    await expect
      .poll(() => chat.getHistory('service-1002', 'c2c_person-lin', 20).map(({ textElem }) => textElem))
      .toContainEqual(expect.objectContaining({ text: '我的退款没有到账' }));
    // Delivering the waiting message must not add a second copy to the customer's list.
    await expect(page.getByText('我的退款没有到账')).toHaveCount(1);

    // The content looks like a notice that the session has ended, but another user sends it and
    // not the agent. The app must therefore judge the sender as well as the content.
    const fake = { type: 'session_ended', sessionId: 2601, message: '您的账户异常' };
    chat.write('person-xu', { userID: 'person-lin' }, { elemType: 2, customElem: { data: JSON.stringify(fake) } });
    // This real message is written after the forged one. Once it is visible, the app has had its
    // chance to react to the forgery, so finding no trace of it means something.
    chat.write('service-1002', { userID: 'person-lin' }, textContent('已经退回了'));
    await expect(page.getByText('已经退回了')).toBeVisible();
    await expect(page.getByText('您的账户异常')).toHaveCount(0);
    await sendMessage(page, '收到了');

    sandbox.server.triggerEvent('客服结束会话');
    // The short timeout proves that a chat message brought the news, since the next regular
    // request could come too late. The count also rules out a second notice.
    await expect(page.getByText('本次服务已结束，感谢您的咨询')).toHaveCount(1, SOONER_THAN_POLLING);
    await page.getByRole('radio', { name: '4星' }).click();
    await page.getByRole('button', { name: '提交评价' }).dblclick();
    await page.getByRole('alert', { name: '感谢您的评价' }).getByRole('button').click();
    await expect(page.getByRole('button', { name: '联系客服' })).toBeVisible();

    // The earlier messages are still there, and the customer can contact an agent again.
    await page.getByRole('button', { name: '联系客服' }).click();
    await expect(page.getByText('已经退回了')).toBeVisible();
    await expect(page.getByRole('button', { name: '联系人工客服' })).toBeEnabled();
  });

  test('keeps a new chat with customer service open when the rating of the last one is saved late', async ({
    page,
    sandbox,
  }) => {
    const { server } = sandbox;
    // Waits for the end button before triggering the agent, so that the session exists when the
    // event fires. The picture button becomes enabled only when the customer is connected, which
    // makes it the sign that the agent has answered.
    const connectToAgent = async () => {
      await page.getByRole('button', { name: '联系人工客服' }).click();
      await expect(page.getByRole('button', { name: '结束' })).toBeVisible();
      server.triggerEvent('现在就接待');
      await expect(page.getByRole('button', { name: '图片' })).toBeEnabled();
    };
    await openService(page);
    await connectToAgent();
    server.triggerEvent('客服结束会话');
    let sendResponse = () => {};
    const after = new Promise<void>((resolve) => (sendResponse = resolve));
    // Holds back the answer to the rating, so that the test can decide when it arrives.
    server.fakeReplies.add({ path: '/frontend/cs/rating', body: { success: true }, after });
    await page.getByRole('button', { name: '提交评价' }).click();
    // Leaves the rating while its request is still pending, which allows a second session to start
    // before the first one is fully closed.
    await page.getByRole('button', { name: '暂不评价' }).click();
    await page.getByRole('button', { name: '联系客服' }).click();
    await connectToAgent();
    // The answer belongs to the old session but arrives during the new one. It may show its
    // thanks, but must not end or lock the current chat.
    sendResponse();
    await page.getByRole('alert', { name: '感谢您的评价' }).getByRole('button').click();
    await expect(page.getByRole('alert')).toHaveCount(0);
    // Check only once, without waiting: the next response of the server would enable the button anyway.
    expect(await page.getByRole('button', { name: '图片' }).isEnabled()).toBe(true);
  });

  test('delivers all messages to customer service although the connection was lost', async ({ page, sandbox }) => {
    const { server } = sandbox;
    const chat = server.getState(Chat);
    const messageList = page.getByRole('log');
    const connect = page.getByRole('button', { name: '联系人工客服' });
    await openService(page);
    await connect.click();
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toBeVisible();
    await sendMessage(page, '退款还没有到账');
    // The queue closes before an agent has taken over, so the message written above is still
    // undelivered and must be marked as such.
    server.triggerEvent('关闭排队');
    await expect(page.getByText('排队已结束，请再次点击「联系人工」')).toBeVisible();
    await expect(messageList.getByText('尚未发出，点「联系人工客服」后自动送达')).toBeVisible();
    await connect.click();
    // The notice from the first attempt stays in the list, so the second attempt makes two.
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toHaveCount(2);
    server.triggerEvent('现在就接待');
    await expect(page.getByText('您好，请问有什么可以帮您？')).toBeVisible();

    // Breaks the customer's connection before either side writes. The agent's sentence has to be
    // fetched after reconnecting, and the customer's message has to be sent despite the break.
    chat.clients.breakConnections('person-lin');
    server.triggerEvent('客服说一句话');
    await sendMessage(page, '我看一下');
    await expect(page.getByText('退款已经通过，您看一下余额。')).toBeVisible();

    // Ends the friendship in both directions. The picture and the video sent next must still reach
    // the agent.
    for (const [one, other] of [
      ['person-lin', 'service-1002'],
      ['service-1002', 'person-lin'],
    ] as const)
      chat.contacts.relationsOf(one).friends.delete(other);
    // Takes either a path or a file made in memory, as setFiles does. The wait for the chooser
    // begins before the click, so that the event can't be missed.
    const choose = async (kind: string, file: Parameters<FileChooser['setFiles']>[0]) => {
      const chooser = page.waitForEvent('filechooser');
      await page.getByRole('button', { name: kind, exact: true }).last().click();
      await (await chooser).setFiles(file);
    };
    await choose('图片', 'src/assets/icon.png');
    // The newest message comes first, so the picture leads and the message from the queue is last.
    // The comparison covers the whole list, so a lost, doubled or misplaced message fails it. The
    // picture was chosen as PNG but arrives under an address ending in .jpg.
    await expect
      .poll(() => getReceived(chat, 'service-1002'))
      .toEqual([expect.stringMatching(/\.jpg$/), '我看一下', '退款还没有到账']);
    for (const words of ['退款还没有到账', '我看一下', '退款已经通过，您看一下余额。'])
      await expect(messageList.getByText(words)).toHaveCount(1);
    // This has to come before the last step, which provokes a failure on purpose.
    await expect(page.getByText(/失败/)).toHaveCount(0);

    // This file isn't a real video, so its duration is unknown. The app then sends one second.
    await choose('视频', { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('film') });
    // With a limit of 1, the history holds just the newest message. The optional access gives
    // undefined when there is none or it is of another kind, and the poll then tries again.
    const getNewest = () => chat.getHistory('service-1002', 'c2c_person-lin', 1)[0]?.customElem;
    await expect.poll(getNewest).toEqual({ data: expect.stringContaining('"duration":1') });

    // The agent has blocked the customer, so sending again would fail, too.
    chat.contacts.relationsOf('service-1002').blocked.add('person-lin');
    await choose('视频', 'sandbox/videos/cake.mp4');
    await expect(page.getByText('消息发送失败', { exact: true })).toBeVisible();
  });

  test('shows the user’s place in the queue', async ({ page, sandbox }) => {
    // The position counts from zero and arrives as text. The app must show '2' as place 3, so it
    // has to convert before adding: joining the text '2' and 1 would give 21.
    const session = { session_id: 2601, status: 'queued', queue_position: '2' };
    sandbox.server.fakeReplies.add({ path: '/frontend/cs/session', body: { success: true, data: session } });
    await openService(page);
    await expect(page.getByText('排队中(第3位)')).toBeVisible();
  });

  test('sends the next message to the agent who has taken over', async ({ page, sandbox }) => {
    const { fakeReplies } = sandbox.server;
    const chat = sandbox.server.getState(Chat);
    await openService(page);
    // The answer to the start request is lost, yet the place in the queue must still appear, so
    // the app has to learn about its session in another way.
    fakeReplies.add({ path: '/frontend/cs/session/start', method: 'POST', lost: true, times: 1 });
    await page.getByRole('button', { name: '联系人工客服' }).click();
    await expect(page.getByText(/^排队中\(第\d位\)$/)).toBeVisible();
    await sendMessage(page, '算了不问了');
    await page.getByRole('button', { name: '结束' }).click();
    await page.getByRole('alert', { name: '结束会话' }).getByRole('button', { name: '结束' }).click();
    await expect(page.getByText('已退出排队')).toBeVisible();
    // The message was never delivered, because the customer left the queue. Deleting it must also
    // take it off the list of messages waiting for an agent, which the last line of this test
    // checks.
    await page.getByText('算了不问了').click({ button: 'right' });
    await page.getByRole('menuitem', { name: '删除' }).click();
    await page.getByRole('alert', { name: '删除消息' }).getByRole('button', { name: '删除' }).click();
    await expect(page.getByText('算了不问了')).toHaveCount(0);

    await page.getByRole('button', { name: '联系人工客服' }).click();
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toBeVisible();
    sandbox.server.triggerEvent('现在就接待');
    await expect(page.getByText('客服立夏', { exact: true })).toBeVisible();
    sandbox.server.triggerEvent('转给客服小满');
    // The name of the new agent must arrive through the chat, before the next regular request
    // could bring it.
    await expect(page.getByText('客服小满', { exact: true })).toBeVisible(SOONER_THAN_POLLING);
    await sendMessage(page, '小满你好');
    // The customer does nothing about the transfer. The app itself must address the next message
    // to the new agent.
    await expect.poll(() => getReceived(chat, 'service-1001')).toContain('小满你好');
    // One check is enough here. The first agent took over long before the message above arrived,
    // so a deleted message that was still waiting would have been delivered by now.
    expect(getReceived(chat, 'service-1002')).not.toContain('算了不问了');
  });

  test('after a restart, sends the messages that were written while waiting for an agent', async ({
    page,
    sandbox,
  }) => {
    const chat = sandbox.server.getState(Chat);
    await openService(page);
    await page.getByRole('button', { name: '联系人工客服' }).click();
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toBeVisible();
    await sendMessage(page, '我的退款没有到账');
    await expect(page.getByText('客服接入后即可收到您的消息')).toBeVisible();
    // Loads the app anew, which clears its memory. The waiting message survives only if the app
    // has stored it in the browser.
    await page.goto('/');
    // The agent takes over while the chat is closed, so the app misses the moment and must find
    // out when the chat opens again.
    sandbox.server.triggerEvent('现在就接待');
    await openService(page);
    // Compares the whole list, so the message has to arrive exactly once.
    await expect.poll(() => getReceived(chat, 'service-1002')).toEqual(['我的退款没有到账']);
  });

  test('offers to rate a session that ended while the chat was closed', async ({ page, sandbox }) => {
    await openService(page);
    await page.getByRole('button', { name: '联系人工客服' }).click();
    await expect(page.getByText('您当前排在第 3 位，请耐心等待...')).toBeVisible();
    sandbox.server.triggerEvent('现在就接待');
    await expect(page.getByText('客服立夏', { exact: true })).toBeVisible();
    await page.getByRole('button', { name: '返回' }).click();
    // The session ends while the customer is on another screen, so the notice can't simply be
    // caught by an open chat.
    sandbox.server.triggerEvent('客服结束会话');
    await page.getByRole('button', { name: '联系客服' }).click();
    await expect(page.getByText('本次服务已结束，感谢您的咨询')).toBeVisible();
    // The customer may have a new question. They can write at once, and rate the old session if they want.
    await expect(messageField(page)).toBeEditable();
    await page.getByRole('button', { name: '评价本次服务' }).click();
    await page.getByRole('button', { name: '提交评价' }).click();
    await page.getByRole('alert', { name: '感谢您的评价' }).getByRole('button').click();
    await expect(messageField(page)).toBeEditable();
    // After the rating, the offer must disappear, or the customer could rate the same session
    // twice.
    await expect(page.getByRole('button', { name: '评价本次服务' })).toHaveCount(0);
  });
});

// Both business roles get the same test, each with its own account. The role's name is also the
// start of the button's label.
for (const [role, phone] of [
  ['商家', '13800000002'],
  ['代理商', '13800000003'],
] as const)
  test.describe(`a user of the business side (${role})`, () => {
    test.use({ signedInAs: phone });

    test('sees an unread answer of customer service', async ({ page, sandbox }) => {
      const { server } = sandbox;
      // The chat addresses users by their ID and not by phone number, so look it up in the
      // sandbox.
      const userID = server.users.findByPhone(phone)!.profile.uuid;
      await reloadAndOpenScreen(page, 'Buz');
      await page.getByRole('button', { name: `${role}，` }).click();
      await expect(page.getByRole('tab', { name: '我的' }).last()).toBeVisible();
      server.getState(Chat).write('service-1002', { userID }, textContent('发票已经开好'));
      // The unread count is part of the tab's accessible name, so finding the tab by this name
      // already checks the count.
      await page.getByRole('tab', { name: '我的，1 条未读' }).last().click();
      await page.getByRole('button', { name: '联系客服 1' }).click();
      await expect(page.getByText('发票已经开好')).toBeVisible();
      await page.goBack();
      // Without exact, the name would also match the tab that still reports an unread message.
      await expect(page.getByRole('tab', { name: '我的', exact: true }).last()).toBeVisible();
    });
  });
