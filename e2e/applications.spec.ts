/*
 * Tests the merchant application: submitting it, resuming a draft, checking required fields,
 * linking an agent and correcting a rejected application. Most tests don't fill in the form from
 * the start. They put a draft derived from DRAFT into the app's storage before the page loads and
 * then choose to load it, which opens the form at the step saved there. Requests are held back,
 * lost or refused to reach moments that pass too quickly otherwise, such as a submission or an
 * upload in progress.
 */
import type { Page } from '@playwright/test';

import { drawQrCode, encodePng } from '../sandbox/pictures/qrCode';
import { EMPTY } from '../src/buz/applications/merchant/merchantForm';
import { AGREEMENT_ACCEPTED, expect, holdRequests, loseNextResponse, reloadAndOpenScreen, test } from './fixtures';

const PHOTO = { name: 'shop.png', mimeType: 'image/png', buffer: Buffer.from(encodePng(drawQrCode('shop'))) };
const DOCUMENT_URL = '/pictures/documents/licence.svg';

/** A complete application of a company. Only the last button has to be pressed. */
const DRAFT = {
  ...EMPTY,
  owner: 'person-zhou',
  step: 6,
  staticPlateType: 'cloud_speaker',
  shopCity: '贵阳市',
  shopDistrict: '花溪区',
  shopName: '慢时光咖啡',
  shopCategories: { primaryId: 2, ids: [2] },
  subjectName: '贵阳慢时光餐饮有限公司',
  subjectType: 'SUBJECT_TYPE_ENTERPRISE',
  businessLicenseLegalRepresentative: '周敏',
  settlementMethod: 'corporate',
  bankCard: '8801 2600 0045 8837',
  corporateSettlementBankName: '云岭商业银行',
  corporateOpenPermitUrl: DOCUMENT_URL,
  registeredCapital: '1,000',
};

// The draft opens at the last step. DRAFT itself sets no shopAddress, so it is added here to make
// the application complete; the next group relies on the address being absent.
test.describe('with the complete draft of a company’s application', () => {
  test.use({
    initialStorage: {
      ...AGREEMENT_ACCEPTED,
      merchant_apply_draft: JSON.stringify({ ...DRAFT, shopAddress: '花溪大道36号' }),
    },
    signedInAs: '13800000003',
  });

  test('submits a merchant application only once when the response is lost', async ({ page, sandbox }) => {
    // Geocoding is held from the start, so that the submission can't finish before the test has
    // looked at the form in that state. It goes on when releaseGeocoding is called.
    const releaseGeocoding = await holdRequests(page, '**/v3/geocode/geo?**');
    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply' });
    await page.getByRole('button', { name: '申请成为商家' }).click();
    await page.getByRole('button', { name: '加载草稿' }).click();
    // The browser's back button goes back by one step of the form, like the arrow in the header.
    await page.goBack();
    await expect(page.getByRole('heading', { name: '对公打款验证' })).toHaveCount(0);
    await page.getByRole('button', { name: '下一步' }).click();
    // The Enter key has just opened the last step. Pressed again, it must not submit the application: the user hasn't
    // read this step yet.
    await page.getByRole('button', { name: '上一步' }).click();
    await page.getByRole('button', { name: '下一步' }).press('Enter');
    // The Enter key goes to the element that has the focus, and a heading doesn't react to it. If
    // the focus were on a button of the new step, the next key press would activate that button.
    await expect(page.getByRole('heading', { name: '对公打款验证' })).toBeFocused();
    await page.keyboard.press('Enter');

    await loseNextResponse(page, 'POST', '**/user/buz/merchant-apply');
    await page.getByRole('button', { name: '提交申请' }).click();
    // The application is already being sent, so corrections would no longer be part of it.
    await expect(page.getByRole('button', { name: '上一步' })).toBeDisabled();
    releaseGeocoding();
    await expect(page.getByText('还需要按下面说明转一小笔钱')).toBeVisible();
    await page.getByRole('button', { name: '确定' }).click();

    await expect(page.getByText('0.37').first()).toBeVisible();
    await page.getByRole('button', { name: '我已打款' }).click();
    await page.getByRole('button', { name: '确认' }).click();
    await expect(page.getByText('已提交，等待查账')).toBeVisible();
    await expect(page.getByText('申请详情')).toBeVisible();

    const applyRequests = sandbox.server.requests.filter(
      ({ method, path }) => method === 'POST' && path === '/user/buz/merchant-apply',
    );
    expect(applyRequests).toHaveLength(1);
    // The draft stores both values as the user sees them. The request needs plain ones: 8801 2600
    // 0045 8837 loses its spaces, and the text 1,000 becomes the number 1000.
    expect(applyRequests[0]!.body).toMatchObject({ bank_card: '8801260000458837', registered_capital: 1000 });
    // The stored draft has to disappear with the successful submission, so that it can't be loaded
    // and sent again.
    expect(await page.evaluate(() => localStorage.getItem('merchant_apply_draft'))).toBeNull();
  });
});

// These tests start at step 2, with the shop's name filled in but its address and photos still
// absent.
test.describe('with an unfinished draft of a merchant application', () => {
  test.use({
    initialStorage: {
      ...AGREEMENT_ACCEPTED,
      merchant_apply_draft: JSON.stringify({ ...DRAFT, step: 2, settlementMethod: 'legal_person' }),
    },
    signedInAs: '13800000003',
    // This user has no application and no referrer, and no extra documents are required. The server reports each of
    // these as an error.
    behaviour: { missingRecords: 'refused' },
  });

  const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

  test('keeps the draft when the user closes the question whether to load it', async ({ page }) => {
    const refusal = { success: false, message: '暂无申请记录' };
    // The browser gets this refusal instead of the server's reply. It has to count as having no
    // application yet, so that the app goes on to ask about the draft.
    await page.route('**/user/buz/merchant-apply?*', (route) => route.fulfill({ json: refusal }));
    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply' });
    await press(page, '申请成为商家');
    await expect(page.getByRole('dialog', { name: '发现草稿' })).toBeVisible();
    // Close the dialog with a tap outside. The app ignores taps near the button that has just opened it.
    await page.touchscreen.tap(195, 40);
    // Closing the question is not a decision against the draft. The user passes the notice as
    // usual, and the app has to offer the draft once more.
    await page.getByRole('checkbox').click();
    await press(page, '我已知晓');
    await press(page, '加载草稿');
    await expect(page.getByLabel('店铺名称')).toHaveValue('慢时光咖啡');
  });

  test('moves the focus to the first missing field of a merchant application', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply' });
    await press(page, '申请成为商家');
    await press(page, '加载草稿');

    // On a slow network, the user already selects the next photo while the first one is still being uploaded.
    let finishUploads = () => {};
    // The function passed to a Promise runs at once, so finishUploads is already the real resolve
    // function when the next line uses the promise. Uploads get no reply until it is called.
    const after = new Promise<void>((resolve) => (finishUploads = resolve));
    sandbox.server.fakeReplies.add({ method: 'PUT', path: '/object-storage', after });
    const uploadButtons = page.getByRole('button', { name: /^上传，上传/ });
    // Each chosen photo takes away one upload button: there are three before the first photo and
    // two before the second. Waiting for this count ensures that first() finds a free place and
    // not the one just used.
    for (const remaining of [3, 2]) {
      await expect(uploadButtons).toHaveCount(remaining);
      const chooser = page.waitForEvent('filechooser');
      await uploadButtons.first().click();
      await press(page, '从相册选择');
      await (await chooser).setFiles(PHOTO);
    }
    // Both uploads are still waiting for their reply, so the form must refuse to go on and say
    // why.
    await press(page, '下一步');
    await expect(page.getByText('图片正在上传，请稍候')).toBeVisible();
    await press(page, '好的');
    // Let both uploads finish together. Two buttons for removal show that neither photo has
    // replaced the other.
    finishUploads();
    await expect(page.getByRole('button', { name: /^移除/ })).toHaveCount(2);

    await press(page, '下一步');
    await expect(page.getByRole('alert', { name: '提示' })).toContainText('请填写店铺名称和地址');
    await press(page, '好的');
    // The message mentions the name and the address, but the draft already contains the name. The
    // focus therefore belongs in the address field.
    await expect(page.getByLabel('店铺地址')).toBeFocused();
    await expect(page.getByText('请至少上传2张店内照片')).toBeVisible();
    // The error has to vanish as soon as the field is filled in, without another press of 下一步.
    await page.getByLabel('店铺地址').fill('花溪大道36号');
    await expect(page.getByText('请填写店铺名称和地址')).toBeHidden();
  });

  test('links a new merchant to the agent whose code they enter', async ({ page }) => {
    await reloadAndOpenScreen(page, 'Buz');
    await page.getByRole('button', { name: '代理商，' }).click();
    await page.getByRole('tab', { name: '我的' }).last().click();
    // The user of this group is an agent, so the test can read a valid code from their own page.
    // The text found there includes the label, which has to be cut off before the code is entered.
    const code = (await page.getByText('代理商识别码：LMRAG').innerText()).replace('代理商识别码：', '');

    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply' });
    await press(page, '申请成为商家');
    await press(page, '加载草稿');
    // The draft opens at step 2, but the field for the agent's code is on the step before.
    await press(page, '上一步');
    await page.getByLabel('代理商识别码').fill(code);
    await press(page, '验证');
    await expect(page.getByText('已绑定代理商：贵阳云栖商务服务有限公司')).toBeVisible();
  });
});

test.describe('after a merchant application was rejected', () => {
  test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000004' });

  test('shows the reason why a merchant application was rejected', async ({ page, sandbox }) => {
    const rejected = { id: 1, shopName: '慢时光咖啡', status: 'rejected', applyDate: '2026-12-01 10:00:00' };
    // The reason is shown only if the app reads it from reject_reason in this list, which replaces
    // the server's own.
    const list = [{ ...rejected, reject_reason: '门头照不清晰' }];
    sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-apply', body: { success: true, data: { list } } });
    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply', params: { initialView: 'review' } });
    await expect(page.getByText('门头照不清晰')).toBeVisible();
  });

  test('after a restart, restores the changes to a rejected merchant application', async ({ page }) => {
    await reloadAndOpenScreen(page, 'Buz', { screen: 'MerchantApply' });
    await page.getByRole('button', { name: '申请成为商家' }).click();
    await page.getByRole('button', { name: '编辑资料' }).click();
    await expect(page.getByText('代理商识别码')).toBeVisible();
    await page.getByRole('button', { name: '下一步' }).click();
    // Wait for the name from the rejected application before changing it. Data that arrives later
    // could overwrite the new name.
    await expect(page.getByLabel('店铺名称')).toHaveValue('阿哲的山居民宿');
    await page.getByLabel('店铺名称').fill('阿哲的青岩民宿');
    // Leave the page at once, without giving the app time to save the draft.
    await page.goto('/');

    await page.getByRole('button', { name: '打开', exact: true }).click();
    await page.getByRole('button', { name: '申请成为商家' }).click();
    // The draft must win over the rejected application, which still has the old name on the
    // server.
    await page.getByRole('button', { name: '从草稿继续' }).click();
    await expect(page.getByLabel('店铺名称')).toHaveValue('阿哲的青岩民宿');
    await expect(page.getByText('主营分类（从已选分类中选一项）')).toBeVisible();
    await page.getByRole('button', { name: '下一步' }).click();
    await expect(page.getByText('特殊行业资质证明')).toBeVisible();
    // The documents of the rejected application must have survived in the draft, too, so no
    // required upload may be empty. The check for 特殊行业资质证明 comes first, because a count of 0 would
    // also be true on the step before.
    await expect(page.getByRole('button', { name: '点击上传（必填）' })).toHaveCount(0);
  });
});
