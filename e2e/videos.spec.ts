/*
 * Tests the video feed, authors' pages, drafts and posting in a browser against the sandbox
 * server. Tests usually open the feed or a screen, act as the user, and then compare the page with
 * the requests and posted videos that the server has recorded. Fake replies delay, refuse or lose
 * single answers and must be added before the action that triggers the request. Values that change
 * with time are polled, since swiping, loading and storing go on after the call returns.
 */
import type { Page } from '@playwright/test';

import type { Sandbox } from '../sandbox/startSandbox';
import { PostedVideos } from '../sandbox/videos/PostedVideos';
import {
  AGREEMENT_ACCEPTED,
  expect,
  reloadAndOpenScreen,
  signInAsOtherUser,
  signInWithPassword,
  test,
} from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

/**
 * Relative to the directory the tests run in. It is also used as an address on the server, with a
 * slash in front.
 */
const CLIP = 'sandbox/videos/coffee.mp4';

const openFeed = async (page: Page) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '视频' }).click();
};

/** Counts the videos that are loaded, and those that are playing. */
const countVideos = (page: Page) =>
  page.evaluate(() => {
    // Elements without a source don't count. Loaded therefore means that a video has an address,
    // not that its data has arrived.
    const all = [...document.querySelectorAll('video')].filter(({ src }) => src);
    return { loaded: all.length, playing: all.filter(({ paused }) => !paused).length };
  });

/** Returns the unfinished forms in the phone's storage, as JSON. */
const readStoredForms = (page: Page) => page.evaluate(() => localStorage.getItem('@forms:unfinished'));

/**
 * Turns the feed by whole pages. It needs at least one video element on the page, because it finds
 * the scrolling container from there.
 */
const swipe = async (page: Page, pages = 1) => {
  for (let turned = 0; turned < pages; turned += 1) {
    await page.evaluate(() => {
      let pager = document.querySelector('video')!.parentElement!;
      // Climbs to the nearest ancestor whose content is taller than itself and that doesn't simply
      // let it overflow. Without the second condition, a plain box with overflowing content would
      // be taken and scrolling it would do nothing.
      while (pager.scrollHeight <= pager.clientHeight || getComputedStyle(pager).overflowY === 'visible')
        pager = pager.parentElement!;
      // Instant scrolling leaves no animation running when the next turn measures and scrolls.
      pager.scrollBy({ top: pager.clientHeight, behavior: 'instant' });
    });
  }
};

/**
 * Compares only the beginning of the path and returns the requests made so far, so callers that
 * expect more to come must poll.
 */
const getRequests = ({ server }: Sandbox, path: string) =>
  server.requests.filter((request) => request.path.startsWith(path));

/**
 * The prefix ends in the first letter of a video's id, so that /feed and /submit don't count as
 * details.
 */
const getDetailRequests = (sandbox: Sandbox) =>
  getRequests(sandbox, '/api/public/videos/v').filter(({ method }) => method === 'GET');

test('stops the video when the user opens another tab of the app', async ({ page, sandbox }) => {
  await openFeed(page);
  // At the first video there is only a next one to load besides it. Further down, the previous one
  // is loaded as well, which makes three.
  await expect.poll(() => countVideos(page)).toEqual({ loaded: 2, playing: 1 });
  expect(getDetailRequests(sandbox)).toEqual([]);

  for (let turn = 0; turn < 5; turn += 1) await swipe(page);
  await expect.poll(() => countVideos(page)).toEqual({ loaded: 3, playing: 1 });
  await expect(page.getByRole('tab', { name: '首页' })).toBeHidden();
  // The tab bar is hidden while a video plays, so the full screen must be left before a tab can be
  // pressed.
  await page.getByRole('button', { name: '退出全屏' }).click();
  await page.getByRole('tab', { name: '首页' }).click();
  await expect.poll(() => countVideos(page)).toEqual({ loaded: 0, playing: 0 });
  await page.getByRole('tab', { name: '视频' }).click();
  // Three loaded videos show that the feed is still in the middle. Back at the start there would
  // be two.
  await expect.poll(() => countVideos(page)).toEqual({ loaded: 3, playing: 1 });
});

test('keeps the videos on the screen when they can’t be refreshed', async ({ page, sandbox }) => {
  await openFeed(page);
  const feed = '/api/public/videos/feed';
  await expect(page.getByText('2846')).toBeVisible();
  // Fails the refresh once. The first page of videos, recognised by the number 2846, must survive
  // it.
  sandbox.server.fakeReplies.add({ path: feed, status: 500, times: 1 });
  await page.getByRole('button', { name: '刷新', exact: true }).click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('2846')).toBeVisible();

  sandbox.server.fakeReplies.add({ path: feed, status: 500, times: 1 });
  // Far enough to make the feed ask for page 2, which fails this time.
  await swipe(page, 17);
  // The three requests are the first load, the failed refresh and the failed page 2.
  await expect.poll(() => getRequests(sandbox, feed)).toHaveLength(3);
  await swipe(page);
  // One more swipe must ask for page 2 again instead of skipping it or giving up.
  await expect.poll(() => getRequests(sandbox, feed).map(({ query }) => query.page)).toEqual(['1', '1', '2', '2']);
  await swipe(page, 3);
  await expect.poll(() => countVideos(page)).toEqual({ loaded: 3, playing: 1 });
});

test('plays a video from an author’s page without loading the details of all others', async ({ page, sandbox }) => {
  await openFeed(page);
  await page.getByRole('button', { name: '主页', exact: true }).first().click();
  await expect(page.getByText('近7天发布视频')).toBeVisible();
  const first = page.getByRole('button', { name: /拉花练了三年/ }).first();
  await first.click();
  await expect.poll(async () => (await countVideos(page)).playing).toBe(1);
  // Three details are enough for the video and its neighbours. More would mean that the others of
  // the author are loaded, too.
  expect(getDetailRequests(sandbox).length).toBeLessThanOrEqual(3);
});

test('plays a video that couldn’t be loaded as soon as the network is back', async ({ page, context, sandbox }) => {
  await openFeed(page);
  await page.getByRole('button', { name: '主页', exact: true }).first().click();
  // Without a limit on times, this reply stays in force until clear is called.
  sandbox.server.fakeReplies.add({ method: 'GET', path: '/api/public/videos/v', status: 500 });
  await page
    .getByRole('button', { name: /拉花练了三年/ })
    .first()
    .click();
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible();
  sandbox.server.fakeReplies.clear();
  // Going offline and back makes the browser report the connection. Nobody presses the retry
  // button, so playback must resume from that alone.
  await context.setOffline(true);
  await context.setOffline(false);
  await expect.poll(async () => (await countVideos(page)).playing).toBe(1);
});

test('shows the next user only their own likes in the video feed', async ({ page, sandbox }) => {
  await openFeed(page);
  const like = page.getByRole('button', { name: /^点赞/ }).first();
  await like.click();
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: '收藏', exact: true }).first().click();
  await expect(page.getByRole('button', { name: '已收藏' }).first()).toBeVisible();

  const { users } = sandbox.server;
  users.revokeAllTokens(users.findByPhone('13800000001')!);
  // The tokens are revoked already, so this request is refused and leads to the sign-in page.
  await like.click();
  await signInWithPassword(page, sandbox, '13800000002');
  await expect(like).toHaveAttribute('aria-pressed', 'false');
  await expect(page.getByRole('button', { name: '已收藏' })).toHaveCount(0);
});

test.describe('when the server shows changes a second later', () => {
  test.use({ behaviour: { changesVisible: 'a second later' } });

  test('lets the user remove a favorite video right after adding it', async ({ page, sandbox }) => {
    await openFeed(page);
    await page.getByRole('button', { name: '收藏', exact: true }).first().click();
    await page.getByRole('button', { name: '已收藏' }).first().click();
    // The removal must be sent even though the server doesn't show the new favorite yet.
    await expect.poll(() => sandbox.server.requests.filter(({ method }) => method === 'DELETE')).toHaveLength(1);
    await expect(page.getByRole('button', { name: '已收藏' })).toHaveCount(0);
  });
});

test.describe(() => {
  // The likes are changed on another phone, and this phone asks the server only once, when the user returns.
  test.use({ behaviour: { changesVisible: 'at once' } });

  test('updates likes that were changed on another phone when the user returns to the videos', async ({
    page,
    sandbox,
  }) => {
    const { users } = sandbox.server;
    await openFeed(page);
    const like = page.getByRole('button', { name: /^点赞/ }).first();
    // The exact name excludes 已收藏. Once the first video is a favorite, this locator points to the
    // next video's button, and it returns to the first when the favorite is gone.
    const favoriteButton = page.getByRole('button', { name: '收藏', exact: true }).first();
    await like.click();
    await favoriteButton.click();
    await expect(page.getByRole('button', { name: '已收藏' }).first()).toBeVisible();

    // Wait until the tab bar has hidden itself, as it does while a video plays.
    await expect(page.getByRole('tab', { name: '首页' })).toBeHidden();
    await page.getByRole('button', { name: '我的视频' }).click();
    // A second token for the same user plays the part of the other phone.
    const token = users.createToken(users.findByPhone('13800000001')!);
    const headers = { Authorization: `Bearer ${token}` };
    // The video's id isn't known here, so the path of the like that the page has just sent is used
    // again.
    const likeRequest = sandbox.server.requests.find(({ path }) => path.endsWith('/like'))!;
    await page.request.post(likeRequest.path, { headers, data: { action: 'unlike' } });
    // A favorite is deleted by its own id, which has to be looked up first.
    const { data } = (await (await page.request.get('/user/favorites?item_type=video', { headers })).json()) as {
      data: { list: { id: number }[] };
    };
    await page.request.delete(`/user/favorites/${data.list[0]!.id}`, { headers });
    await page.getByRole('button', { name: '返回' }).click();

    await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
    await expect(like).toHaveAttribute('aria-pressed', 'false');
    await expect(page.getByRole('button', { name: '已收藏' })).toHaveCount(0);
    // The tab bar is appearing and still moves the button. A click would scroll the page to reach it, and open the next
    // video.
    await favoriteButton.press('Enter');
    await expect(page.getByRole('button', { name: '已收藏' }).first()).toBeVisible();
  });
});

/**
 * Leaves the form filled in but not posted. It returns only after the app has accepted the file,
 * so that a test can post at once.
 */
async function fillInPost(page: Page, text: string) {
  await page.getByRole('button', { name: '发视频' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '选择视频', exact: true }).click();
  await (await chooser).setFiles(CLIP);
  await expect(page.getByRole('button', { name: '重新选择视频' })).toBeVisible();
  await page.getByRole('textbox', { name: '文案' }).fill(text);
}

test('posts a video only once when the response is lost', async ({ page, sandbox }) => {
  await openFeed(page);
  await fillInPost(page, '周末的咖啡');
  // The slow upload keeps the posting under way while the second click and the back button arrive.
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', delayMs: 500, times: 1 });
  sandbox.server.fakeReplies.add({ path: '/api/public/videos/submit', lost: true, times: 1 });
  await page.getByRole('button', { name: '发布', exact: true }).dblclick();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByText('视频已提交，等待审核通过后将在推荐流展示')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '发视频' })).toBeVisible();
  // Counted on the server, because neither the double click nor the lost response may leave a
  // second copy there.
  expect(sandbox.server.getState(PostedVideos).all.filter(({ title }) => title === '周末的咖啡')).toHaveLength(1);
});

test('after a restart, keeps a video that couldn’t be posted among the drafts', async ({ page, sandbox }) => {
  await openFeed(page);
  await fillInPost(page, '还没剪完');
  // Each upload fails until clear is called, and the delay lets the user leave the form before the
  // failure is known.
  sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', delayMs: 300, status: 503 });
  await page.getByRole('button', { name: '发布', exact: true }).click();
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '查看草稿' }).click();
  await expect(page.getByText('还没剪完')).toBeVisible();

  sandbox.server.fakeReplies.clear();
  // Loads the app from its start address, so the draft must come from storage and not from memory.
  await openFeed(page);
  await page.getByRole('button', { name: '我的视频' }).click();
  await page.getByRole('tab', { name: '草稿箱' }).click();
  await page.getByRole('button', { name: '编辑' }).click();
  await expect(page.getByRole('textbox', { name: '文案' })).toHaveValue('还没剪完');
  await page.getByRole('button', { name: '发布', exact: true }).click();
  // No file was chosen again, so the clip must have been kept along with the text.
  await expect(page.getByText('提交成功')).toBeVisible();
});

test('keeps the text of a new video when the user presses the browser’s back button', async ({ page }) => {
  await openFeed(page);
  await fillInPost(page, '写到一半');
  await page.goBack();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '保存草稿' }).click();
  await page.getByRole('button', { name: '编辑' }).click();
  await expect(page.getByRole('textbox', { name: '文案' })).toHaveValue('写到一半');
  await expect(page.getByRole('button', { name: '重新选择视频' })).toBeVisible();
});

test.describe('while the app asks whether to save the text of a new video', () => {
  const text = (page: Page) => page.getByRole('textbox', { name: '文案' });

  // Each test in this group starts with the question open and unanswered.
  test.beforeEach(async ({ page }) => {
    await reloadAndOpenScreen(page, 'PostVideo');
    await text(page).fill('写到一半');
    await page.goBack();
    await expect(page.getByText('保存草稿？')).toBeVisible();
  });

  test('keeps the text if the app is closed', async ({ page }) => {
    // Loading the app anew while the question is open stands for closing it without an answer.
    await reloadAndOpenScreen(page, 'PostVideo');
    await expect(text(page)).toHaveValue('写到一半');
  });

  test('deletes the text if the user declines', async ({ page }) => {
    // The text must be in storage first. Otherwise the last check could pass before anything was
    // written.
    await expect.poll(() => readStoredForms(page)).toContain('写到一半');
    await page.getByRole('button', { name: '不保存' }).click();
    await expect.poll(() => readStoredForms(page)).not.toContain('写到一半');
  });
});

test('centres the page title of the video editor on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await reloadAndOpenScreen(page, 'PostVideo');
  await expect(page.getByRole('button', { name: '发布' })).toBeInViewport({ ratio: 1 });
  const { x, width } = (await page.getByRole('heading', { name: '发视频' }).boundingBox())!;
  // On a screen 360 wide the centre is 180, and a precision of 0 allows less than half a pixel. A
  // heading at 150 with a width of 60 would fit exactly.
  expect(x + width / 2).toBeCloseTo(180, 0);
});

test('adds a chosen video even if the phone takes several seconds to provide it', async ({ page }) => {
  await page.clock.install();
  await reloadAndOpenScreen(page, 'PostVideo');
  const album = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '选择视频', exact: true }).click();
  // The open chooser is kept without a file while the clock runs on.
  const chosen = await album;
  await page.clock.runFor(5000);
  // The user touches the page again before the file arrives, which must not count as giving up the
  // choice. In all, ten seconds pass.
  await page.getByRole('textbox', { name: '文案' }).click();
  await page.clock.runFor(5000);
  await chosen.setFiles(CLIP);
  await expect(page.getByRole('button', { name: '重新选择视频' })).toBeVisible();
});

test('deletes the typed text of a video once the video is posted', async ({ page }) => {
  await openFeed(page);
  await fillInPost(page, '周末的咖啡');
  // Makes sure that the text was stored at all, so that its absence at the end means it was
  // deleted.
  await expect.poll(() => readStoredForms(page)).toContain('周末的咖啡');
  await page.getByRole('button', { name: '发布', exact: true }).click();
  await expect(page.getByText('提交成功')).toBeVisible();
  await page.reload();
  expect(await readStoredForms(page)).not.toContain('周末的咖啡');
});

test('closes an unchanged draft of a video without a question', async ({ page }) => {
  await reloadAndOpenScreen(page, 'PostVideo');
  const words = page.getByRole('textbox', { name: '文案' });
  await words.fill('写到一半');
  // The exact text keeps this from matching the question 保存草稿？, which differs only by its mark.
  await page.getByText('保存草稿', { exact: true }).click();
  const edit = page.getByRole('button', { name: '编辑' });
  await edit.click();
  await expect(words).toHaveValue('写到一半');
  await reloadAndOpenScreen(page, 'MyVideos', { initialTab: 'drafts' });
  await edit.click();
  await expect(words).toHaveValue('写到一半');
  // Nothing was changed, so the form must close at once. A question would keep the text field on
  // the page and fail the next check.
  await page.getByRole('button', { name: '返回' }).click();
  await expect(words).toHaveCount(0);
  await edit.click();
  await expect(words).toHaveValue('写到一半');
});

test('shows the full reason why a video was rejected', async ({ page, sandbox }) => {
  const reason = '视频中出现未授权的第三方商标和联系方式，请删除后重新提交';
  const { server } = sandbox;
  const [video] = server.getState(PostedVideos).findByAuthor(server.users.findByPhone('13800000001')!);
  // Changes the server's own record before the screen is opened. The video then belongs under the
  // rejected tab.
  Object.assign(video!, { status: 2, reason });
  await reloadAndOpenScreen(page, 'MyVideos', { initialTab: 'rejected' });
  const words = page.getByText(`原因：${reason}`);
  // Content taller than its box would mean that part of the reason is cut off.
  expect(await words.evaluate(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight)).toBe(false);
});

test('hides the draft of a video from other users of the same phone', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'PostVideo');
  const words = page.getByRole('textbox', { name: '文案' });
  await words.fill('只给我自己看');
  // The draft was never saved by hand, so the text has to survive the reload by itself.
  await page.reload();
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(words).toHaveValue('只给我自己看');
  await signInAsOtherUser(page, sandbox, '13800000002');
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(words).toHaveValue('');
  await expect(page.getByText('保存草稿？')).toBeHidden();

  // The first user must get the draft back, which shows that it was hidden from the other user and
  // not deleted.
  await signInAsOtherUser(page, sandbox, '13800000001');
  await reloadAndOpenScreen(page, 'MyVideos', { initialTab: 'drafts' });
  await expect(page.getByText('只给我自己看')).toBeVisible();
});

test.describe('signed in as a merchant', () => {
  test.use({ signedInAs: '13800000002' });

  test('adds a merchant’s video to the feed only once when the response is lost', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'VideoManage' });
    await page.getByRole('button', { name: '添加' }).click();
    await page.getByLabel('视频地址').fill('/videos/coffee.mp4');
    await page.getByLabel('视频文案/标题').fill('店里新到的豆子');
    // The server refuses this publisher. The form must stay filled in, since only this field is
    // corrected afterwards.
    await page.getByLabel('发布人用户 UUID').fill('nobody');
    const submit = page.getByRole('button', { name: '发布视频' });
    await submit.click();
    await expect(page.getByText('发布者不存在')).toBeVisible();
    await page.getByRole('button', { name: '好的' }).click();

    await page.getByLabel('发布人用户 UUID').fill('person-chen');
    sandbox.server.fakeReplies.add({ method: 'POST', path: '/api/videos', lost: true, times: 1 });
    // Combines a double click with a lost response, either of which could add the video twice.
    await submit.dblclick();
    await expect(page.getByText('视频已添加')).toBeVisible();
    await page.getByRole('button', { name: '好的' }).click();
    // The form is still closing and contains the same text, so search only the page below it.
    await expect(page.locator('#root').getByText('店里新到的豆子')).toBeInViewport();
    expect(sandbox.server.getState(PostedVideos).all.filter(({ title }) => title === '店里新到的豆子')).toHaveLength(1);
  });
});

test('loads all videos of an author when the user scrolls down', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  const author = users.findByPhone('13800000001')!;
  const film = { author, videoUrl: `/${CLIP}`, cover: '', seconds: 5, status: 1 as const };
  // Each video gets its own day, and Date carries days beyond the month over: day 60 of January
  // 2020 is 29 February. Day 60 is thus the newest and day 1 the oldest.
  for (let day = 1; day <= 60; day += 1)
    sandbox.server.getState(PostedVideos).add({ ...film, title: `第${day}天`, at: new Date(2020, 0, day) });
  // Both screens list the same sixty videos, so each must go on loading while the user scrolls.
  for (const [screen, params] of Object.entries({
    MyVideos: { initialTab: 'published' },
    VideoAuthorProfile: { authorUuid: author.profile.uuid },
  })) {
    await reloadAndOpenScreen(page, screen, params);
    // Waits for the newest video and puts the mouse over the list, where the wheel will act.
    await page.getByRole('button', { name: '第60天' }).hover();
    // Scrolls again until the oldest video appears, because more videos are loaded only on the way
    // down. The name 第1天 doesn't match 第10天, as 天 must follow the 1.
    await expect(async () => {
      await page.mouse.wheel(0, 5000);
      await expect(page.getByRole('button', { name: '第1天' })).toBeVisible({ timeout: 500 });
    }).toPass();
  }
});

test('shares a video in WeChat with a preview image', async ({ page }) => {
  await reloadAndOpenScreen(page, 'VideoDetail');
  await page.getByRole('button', { name: /^分享/ }).first().click();
  await page.getByRole('button', { name: '微信好友' }).click();
  const wechat = page.frameLocator('iframe[title="微信"]');
  await expect(wechat.getByText('发送给朋友')).toBeVisible();
  await expect(wechat.locator('#picture')).toBeVisible();
});
