/*
 * Checks the way from an ordinary user to a certified 达人: application, exam, signature of the
 * contract, and the referral tools afterwards. Each group of tests signs in as a user at a
 * different stage of this way. The tests reach into the state of the sandbox server to read
 * verification codes, approve an application, skip the exam or revoke tokens. Lost responses and
 * double clicks check that repeated submissions do no harm.
 */
import { readFileSync } from 'node:fs';
import type { FrameLocator, Page } from '@playwright/test';

import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import { AGREEMENT_ACCEPTED, dragSlider, expect, reloadAndOpenScreen, test } from './fixtures';
import { readQrCode } from './readQrCode';

/** This user has verified his identity, but isn't a 达人 yet (a user who recommends shops). */
const CHEN_PHONE = '13800000002';
/** A 达人 (a user who recommends shops) who hasn't passed the exam. */
const ZHOU_PHONE = '13800000003';
/** A certified 达人, who has invited 57 users. */
const AZHE_PHONE = '13800000004';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

/** Browsers repeat a request by themselves if its connection breaks, so two responses must get lost. */
const LOST_RESPONSE = { lost: true, times: 2 };

async function openTalentCentre(page: Page) {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '达人中心' }).click();
}

test.describe('signed in as a user who isn’t a talent (达人)', () => {
  test.use({ signedInAs: CHEN_PHONE });

  test('submits an application to become a talent only once when the response is lost', async ({ page, sandbox }) => {
    await openTalentCentre(page);
    await page.getByRole('button', { name: '立即申请成为达人' }).click();
    await page.getByRole('button', { name: '发送验证码' }).click();
    await dragSlider(page);
    // The countdown shows that the code has been sent. Reading it from the server any earlier
    // might find none.
    await expect(page.getByText('秒后重发')).toBeVisible();
    await page
      .getByLabel('验证码')
      .fill(sandbox.server.getState(VerificationCodes).getLastCode(CHEN_PHONE, 'promoter_apply')!);
    // A filled-in code alone isn't enough; the button waits for the checkbox too.
    await expect(page.getByRole('button', { name: '提交申请' })).toBeDisabled();
    await page.getByRole('checkbox').click();

    sandbox.server.fakeReplies.add({ path: '/user/promoter/apply', method: 'POST', ...LOST_RESPONSE });
    // Two things can submit the application again here: the repeated request after a lost
    // response, and the second click. The user must still end up with a success message.
    await page.getByRole('button', { name: '提交申请' }).dblclick();
    await page.getByRole('alert', { name: '申请成功' }).getByRole('button').click();
    await expect(page.getByRole('button', { name: '申请中...' })).toBeDisabled();

    sandbox.server.triggerEvent('达人申请通过');
    // The approval happens on the server, so the test leaves the screen and comes back before it
    // looks for the new code.
    await page.getByRole('button', { name: '达人规则' }).click();
    await page.getByRole('button', { name: '返回' }).click();
    await expect(page.getByText('DAREN0002').first()).toBeVisible();
  });
});

test.describe('signed in as a certified talent', () => {
  test.use({ signedInAs: AZHE_PHONE });

  test('saves a poster with the user’s referral code', async ({ page }) => {
    await openTalentCentre(page);
    // Start waiting before the click; a download that begins earlier than the wait would be
    // missed.
    const download = page.waitForEvent('download');
    await page.getByRole('button', { name: '保存推广图到相册' }).click();
    const poster = readFileSync(await (await download).path());
    // Decodes the saved image itself, so a poster with an unreadable or wrong QR code fails. The
    // host isn't compared.
    expect(await readQrCode(poster)).toContain('/share.html?ref=TALENT88&code=TALENT88&source=promote_qr');
    await expect(page.getByRole('alert', { name: '保存成功' })).toBeVisible();
  });

  test('lists all users whom a talent has invited', async ({ page, sandbox }) => {
    await openTalentCentre(page);
    await page.getByRole('button', { name: /^推荐用户/ }).click();
    await expect(page.getByText('57 人', { exact: true }).last()).toBeVisible();
    const pages = () => sandbox.server.requests.filter(({ path }) => path === '/user/promoter/referrals');
    // The requests may still be under way, hence the polling. The pages must be asked for in order
    // and without repetition.
    await expect.poll(() => pages().map(({ query }) => query.page)).toEqual(['1', '2', '3']);
    // Without `exact`, this would also match the end of a larger number, such as 21 人.
    await expect(page.getByText('1 人', { exact: true }).last()).toBeVisible();
  });
});

test.describe('signed in as a talent who hasn’t passed the exam', () => {
  test.use({ signedInAs: ZHOU_PHONE });

  /** Chooses the first answer to each question, and returns the answer to the last one. */
  async function answerAllQuestions(page: Page) {
    await page.getByRole('tab', { name: '考试' }).click();
    await page.getByRole('button', { name: '开始考试' }).click();
    const next = page.getByRole('button', { name: '下一题' });
    // Questions have either radio buttons or checkboxes. The locator is evaluated anew at each
    // use, so it refers to the question that is currently shown, also after this function has
    // returned it.
    const answer = page.getByRole('radio').or(page.getByRole('checkbox')).first();
    await answer.waitFor();
    // `isVisible` doesn't wait. Without this line, the loop could end before the first question
    // has appeared.
    await next.waitFor();
    while (await next.isVisible()) {
      await answer.click();
      await next.click();
    }
    // The last question has no 下一题 button, so the loop ends before answering it.
    await answer.click();
    return answer;
  }

  // Draws one diagonal stroke. Playwright gives the box of an element in a frame relative to the
  // main page, so the coordinates suit `page.mouse` directly. The intermediate steps produce
  // several move events, as a finger would.
  async function drawSignature(page: Page, pad: FrameLocator) {
    const area = (await pad.locator('canvas').boundingBox())!;
    await page.mouse.move(area.x + 40, area.y + 60);
    await page.mouse.down();
    await page.mouse.move(area.x + 160, area.y + 200, { steps: 5 });
    await page.mouse.up();
  }

  test('lets the user pass the talent exam by correcting their wrong answers', async ({ page, sandbox }) => {
    // Triples the timeout, because this test goes through the whole exam, the correction and the
    // contract.
    test.slow();
    const { fakeReplies } = sandbox.server;
    await openTalentCentre(page);
    await page.getByRole('button', { name: '考核认证' }).click();
    await page.getByRole('tab', { name: '签约' }).click();
    await expect(page.getByText('请先通过「考试」后再签约。')).toBeVisible();
    // Before the exam is passed, the contract can't even be agreed to.
    await expect(page.getByRole('checkbox')).toHaveCount(0);

    await answerAllQuestions(page);
    await page.getByRole('button', { name: '交卷' }).click();
    await page.getByRole('alert', { name: '考核结果' }).getByRole('button').click();

    // The app shows the correct letters for each wrong answer. Press only the options that have to change.
    for (const correctAnswer of await page.getByText(/^正确答案：/).all()) {
      // The text 正确答案：A、C becomes the list A and C.
      const right = (await correctAnswer.textContent())!.replace('正确答案：', '').split('、');
      const card = correctAnswer.locator('xpath=../..');
      for (const option of await card.getByRole('checkbox').or(card.getByRole('radio')).all()) {
        const letter = (await option.getAttribute('aria-label'))!.charAt(0);
        // Read this for each option just before deciding, since pressing an earlier option may
        // have changed it.
        const isChosen = (await option.getAttribute('aria-checked')) === 'true';
        if (right.includes(letter) !== isChosen && (right.includes(letter) || right.length > 1 || isChosen))
          await option.click();
      }
    }
    // The corrected answers are submitted while responses get lost, and the app must still arrive
    // at the passed exam.
    fakeReplies.add({ path: '/api/public/talent-assessment/exam/submit', ...LOST_RESPONSE });
    await page.getByRole('button', { name: '提交纠错' }).click();
    await expect(page.getByText('恭喜通过考核，请完成下方签约。')).toBeVisible();

    await page.getByRole('checkbox', { name: '我已阅读并同意上述协议' }).click();
    await page.getByRole('button', { name: '打开全屏签名板' }).click();
    // The signature pad is a page in a frame, so its controls are found through the frame, whereas
    // the alert about a missing signature appears in the app around it.
    const pad = page.frameLocator('iframe[title="网页"]');
    // Confirming an empty pad must be refused and leave the pad open for the signature.
    await pad.getByRole('button', { name: '确认签名' }).click();
    await page.getByRole('alert').filter({ hasText: '请先签名' }).getByRole('button').click();
    await drawSignature(page, pad);
    await pad.getByRole('button', { name: '确认签名' }).click();

    fakeReplies.add({ path: '/api/public/talent-assessment/contract/sign', ...LOST_RESPONSE });
    await page.getByRole('button', { name: '提交签约' }).dblclick();
    await page.getByRole('alert', { name: '成功' }).getByRole('button').click();
    await expect(page.getByText('您已完成签约，无需重复操作。')).toBeVisible();
    // Repeated requests may have been recorded after the lost responses; the first one is enough
    // to check that the drawing is sent as a PNG data URL.
    const [signed] = sandbox.server.requests.filter(({ path }) => path.endsWith('/contract/sign'));
    expect(signed!.body).toMatchObject({ signature_image: expect.stringMatching(/^data:image\/png;base64,/) });

    await page.getByRole('button', { name: '返回' }).click();
    await expect(page.getByText('认证达人', { exact: true })).toBeVisible();
  });

  test('accepts a signature if the signature pad has loaded before it has a size', async ({ page, sandbox }) => {
    const user = sandbox.server.users.findByPhone(ZHOU_PHONE)!;
    // Sets the state on the server before the app loads it, which saves going through the exam.
    user.assessment = { practiceCompleted: true, examPassed: true, contractSigned: false };
    // Browsers sometimes send no resize event then.
    await page.addInitScript(() => {
      // The condition limits this to frames. Init scripts run before the scripts of the frame, so
      // this listener is registered ahead of theirs and keeps the event from them.
      if (self !== top) addEventListener('resize', (event) => event.stopImmediatePropagation());
    });
    await reloadAndOpenScreen(page, 'DarenAssessment', { initialTab: 'sign' });
    const openPad = page.getByRole('button', { name: '打开全屏签名板' });
    await openPad.waitFor();
    // The frame has to be hidden before the pad opens, so that the pad starts without a size. It
    // is shown again after the progress bar has gone, and must then accept a stroke.
    const hidden = await page.addStyleTag({ content: 'iframe { display: none }' });
    await openPad.click();
    await expect(page.getByRole('progressbar')).toHaveCount(0);
    await hidden.evaluate((style) => (style as HTMLStyleElement).remove());

    const pad = page.frameLocator('iframe[title="网页"]');
    await drawSignature(page, pad);
    await pad.getByRole('button', { name: '确认签名' }).click();
    await expect(page.getByRole('link', { name: '重新签名' })).toBeVisible();
  });

  test('shows whether the answer to a practice question was correct after a double tap', async ({ page }) => {
    await reloadAndOpenScreen(page, 'DarenAssessment', { initialTab: 'practice' });
    await page.getByRole('button', { name: '开始练习' }).click();
    await page.getByRole('radio').or(page.getByRole('checkbox')).first().click();
    // The second tap may land on whatever has replaced the button, and must not skip the result.
    await page.getByRole('button', { name: '提交答案' }).dblclick();
    await expect(page.getByText(/^回答(正确|错误)/)).toBeVisible();
  });

  test('asks before the user leaves an unfinished exam', async ({ page }) => {
    await openTalentCentre(page);
    await page.getByRole('button', { name: '考核认证' }).click();
    await page.getByRole('tab', { name: '考试' }).click();
    await page.getByRole('button', { name: '开始考试' }).click();
    const answer = page.getByRole('radio').or(page.getByRole('checkbox')).first();
    await answer.click();

    const goOn = page.getByRole('alert', { name: '放弃本次考试？' }).getByRole('button', { name: '继续考试' });
    // The back button of the browser and that of the screen must both ask. The functions delay
    // each action until its turn, and the answer must survive both attempts.
    for (const leave of [() => page.goBack(), () => page.getByRole('button', { name: '返回' }).click()]) {
      await leave();
      await goOn.click();
      await expect(answer).toBeChecked();
    }
    // The third attempt confirms the question and really leaves the exam.
    await page.goBack();
    await page.getByRole('button', { name: '放弃考试' }).click();
    await expect(page.getByRole('button', { name: '考核认证' })).toBeVisible();
  });

  test('keeps the answers of an exam when the user has to sign in again', async ({ page, sandbox }) => {
    await openTalentCentre(page);
    await page.getByRole('button', { name: '考核认证' }).click();
    const answer = await answerAllQuestions(page);
    const { users } = sandbox.server;
    // The app still holds its token, but the server no longer accepts it. Opening 题目 then leads to
    // the sign-in screen in the middle of the exam.
    users.revokeAllTokens(users.findByPhone(ZHOU_PHONE)!);
    await page.getByRole('tab', { name: '题目' }).click();

    await page.getByRole('link', { name: '使用账号密码登录' }).click();
    await page.getByPlaceholder('请输入手机号').fill(ZHOU_PHONE);
    const password = page.getByPlaceholder('请输入密码');
    await password.fill('lumora123');
    await password.press('Enter');
    await page.getByRole('tab', { name: '考试' }).click();
    // `answer` is looked up again here, so this checks the exam as rendered after signing in.
    await expect(answer).toBeChecked();
    await page.getByRole('button', { name: '交卷' }).click();
    await expect(page.getByRole('alert', { name: '考核结果' })).toBeVisible();
  });

  test('hides the checkbox for the contract until its text has loaded', async ({ page, sandbox }) => {
    sandbox.server.users.findByPhone(ZHOU_PHONE)!.assessment = {
      practiceCompleted: true,
      examPassed: true,
      contractSigned: false,
    };
    // This reply has no `times`, so the contract keeps failing until the fake replies are cleared
    // below.
    sandbox.server.fakeReplies.add({ path: '/api/public/talent-assessment/agreement', status: 500 });
    await openTalentCentre(page);
    await page.getByRole('button', { name: '考核记录' }).click();
    await page.getByRole('tab', { name: '签约' }).click();
    await expect(page.getByText('恭喜通过考核，请完成下方签约。')).toBeVisible();
    const retry = page.getByRole('button', { name: '重试' });
    // Once the retry button is visible, loading has failed, and the missing checkbox isn't just a
    // matter of time.
    await expect(retry).toBeVisible();
    await expect(page.getByRole('checkbox')).toHaveCount(0);

    sandbox.server.fakeReplies.clear();
    await retry.click();
    await expect(page.getByRole('checkbox')).toBeVisible();
  });
});
