/*
 * Takes an agent application from an account without one through the whole form, up to the notice
 * of the bank transfer. On the way, the server refuses a list, ends the session during an upload
 * and loses the response to the submission, and the app is restarted from its draft. The steps
 * depend on each other: each one needs the fields and photos of those before it. In the end, the
 * applications stored in the sandbox server show what was really submitted.
 */
import { Applications } from '../sandbox/applications/Applications';
import { drawQrCode, encodePng } from '../sandbox/pictures/qrCode';
import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, signInWithPassword, test } from './fixtures';

const CHEN_PHONE = '13800000002';
// This user has never applied. The server may answer with an error when the app asks whether they can apply.
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: CHEN_PHONE, behaviour: { missingRecords: 'refused' } });

/**
 * The picture is drawn in memory, so the test needs no image file. It is just a QR code: the
 * company's name and the dates that appear later can't have been read from it.
 */
const PHOTO = { name: 'paper.png', mimeType: 'image/png', buffer: Buffer.from(encodePng(drawQrCode('paper'))) };

test('lets a user without earlier applications apply as an agent', async ({ page, sandbox }) => {
  const body = { success: false, message: '您还不是代理商' };
  // A refusal here means only that there are no applications. The page has to show its empty list,
  // not an error.
  for (const path of ['/user/buz/agent-apply', '/user/buz/merchant-apply'])
    sandbox.server.fakeReplies.add({ path, body });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ApplicationRecord' });
  await expect(page.getByText('暂无申请记录')).toBeVisible();
  // Asks for the review although there is nothing to review. The app must then offer a way to
  // apply.
  await reloadAndOpenScreen(page, 'Buz', { screen: 'AgentApply', params: { initialView: 'review' } });
  await page.getByRole('button', { name: '去申请' }).click();
  await expect(page.getByRole('heading', { name: '代理商申请' })).toBeVisible();
});

test('submits an agent application only once when the response is lost', async ({ page, sandbox }) => {
  const { server } = sandbox;
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  // Listens for the file chooser before the presses that open it, because the event would
  // otherwise be missed. Awaiting it at this point would block the test, as nothing has opened the
  // chooser yet.
  const upload = async (documentName: string) => {
    const chooser = page.waitForEvent('filechooser');
    await press(`点击上传，${documentName}`);
    await press('从相册选择');
    await (await chooser).setFiles(PHOTO);
  };

  const body = { success: false, message: '您还不是代理商' };
  server.fakeReplies.add({ path: '/user/buz/agent-withdraw-account/list', body });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'AgentApply' });
  await press('申请成为代理商');
  await page.getByRole('checkbox').click();
  await press('我已知晓');

  await expect(page.getByLabel('姓名')).toHaveValue('陈建国');
  await page.getByPlaceholder('请输入邮箱').fill('chen@example.com');
  await press('发送验证码');
  await expect(page.getByText('验证码已发送')).toBeVisible();
  const codeField = page.getByPlaceholder('请输入6位验证码');
  await expect(codeField).toBeFocused();
  // The code is taken from the server's state, where it is found by address and purpose.
  await codeField.fill(server.getState(VerificationCodes).getLastCode('chen@example.com', 'agent_apply') ?? '');
  await page.getByRole('button', { name: /^代理区域/ }).click();
  await press('安顺市');
  await press('确定');
  await press('下一步');

  // The user isn't an agent yet, so the server refuses to list the agent's withdrawal accounts. The form must not show
  // this error.
  await expect(page.getByText('正在加载已保存银行卡…')).toBeHidden();
  await expect(page.getByText('您还不是代理商')).toBeHidden();
  await expect(page.getByText('资质证明', { exact: true }).last()).toBeVisible();
  // The session ends before this photo is uploaded. After the user has signed in again, the upload must continue by
  // itself.
  server.fakeReplies.add({ path: '/user/cos/user-upload-credentials', status: 401, times: 1 });
  await upload('上传营业执照');
  await signInWithPassword(page, sandbox, CHEN_PHONE);
  // The test never types this name. It appears only once the interrupted upload has gone through,
  // so it proves that the upload continued.
  await expect(page.getByLabel('主体名称')).toHaveValue('贵阳慢时光餐饮有限公司');
  await upload('法人身份证正面');
  await expect(page.getByLabel('法人身份证号')).not.toHaveValue('');
  await upload('法人身份证反面');
  await expect(page.getByRole('button', { name: '证件结束日期：2039-06-12' })).toBeVisible();
  await page.getByRole('radio', { name: '对公账户' }).click();
  // The number contains letters, a space and a hyphen on purpose. Only the space may be removed:
  // the server must receive FTN73001234-5678.
  await page.getByLabel('对公账号').fill('FTN7300 1234-5678');
  await page.getByLabel('开户银行', { exact: true }).fill('山城银行');
  await page.getByLabel('联行号（仅数字）').fill('313701098010');
  await page.getByLabel('支行名称').fill('山城银行贵阳分行');

  // The app moves to the background, as during a phone call. It must save the draft now, because the system may close
  // it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The branch was the last field to be filled in, so a draft that contains it is up to date.
  // Reloading before that could lose the latest entries.
  await page.waitForFunction(() => localStorage.getItem('agent_apply_draft')?.includes('山城银行贵阳分行'));
  await reloadAndOpenScreen(page, 'Buz', { screen: 'AgentApply' });
  await press('申请成为代理商');
  await press('加载草稿');
  await expect(page.getByLabel('支行名称')).toHaveValue('山城银行贵阳分行');
  await press('下一步');

  server.fakeReplies.add({ path: '/user/buz/agent-apply', method: 'POST', lost: true, times: 1 });
  await press('提交申请');
  await press('确定');
  const chen = server.users.findByPhone(CHEN_PHONE)!;
  const applications = server.getState(Applications).findByUser(chen, 'agent');
  // This counts stored applications, so a repeated submission that created another one would show
  // up here. The district is null because only the city was chosen.
  expect(applications).toHaveLength(1);
  expect(applications[0]?.form).toMatchObject({
    region_city: '安顺市',
    region_district: null,
    bank_account: 'FTN73001234-5678',
  });

  const sheet = page.getByRole('dialog', { name: '对公打款验证' }).or(page.getByLabel('对公打款验证'));
  await expect(sheet.getByText('0.37').first()).toBeVisible();
  await press('我已打款');
  await press('确认');
  await expect(page.getByText('已提交，等待查账')).toBeVisible();
  // After the submission, the draft must be gone, or the app could offer it again for an
  // application that already exists.
  expect(await page.evaluate(() => localStorage.getItem('agent_apply_draft'))).toBeNull();
});
