/*
 * Checks how merchant applications are converted between form, request body, server record and
 * stored draft, along with the rules for capital, categories, photos and steps. Several tests
 * share the fixtures `RECORD`, an application as the server returns it, and `FACTS`, the data that
 * the body needs besides the form, and override only what they examine. The last test saves a
 * draft to storage, clears the private data and reads the result back.
 */
import type { MerchantApplicationRecord } from '../../../api/account/merchantApplication';
import { findFirstProblem } from '../../../hooks/useFieldErrors';
import { storage } from '../../../platform/storage/storage';
import { clearPrivateDraftData } from '../../../services/applications/clearPrivateDraftData.web';
import { buildApplicationBody } from './applicationBody';
import { formFromRecord } from './applicationRecord';
import { parseCapitalInWan } from './capital';
import { selectTopCategory, toggleCategory } from './categoryChoice';
import { lastStepChecks, needsAuthorizationLetter, regionChecks, type LoadedData } from './checks';
import { formFromDraft, merchantDrafts } from './formFromDraft';
import { EMPTY, hasContent, type MerchantApplyFormData } from './merchantForm';
import { createQualificationPhotoRequest } from './photoRequests';
import { getRecordSections } from './summary';

// Jest hoists this call above the imports, so the draft store already gets the web implementation
// of the private storage when it loads.
jest.mock('../../../platform/storage/privateStorage', () =>
  jest.requireActual('../../../platform/storage/privateStorage.web'),
);

/**
 * The body takes the legal person's name from here, which is why `RECORD` holds a different one.
 */
const HOLDER = { realName: '周哲', idCard: '520115199302071131' };
const qualification = (id: number, license_name: string) => ({
  id,
  license_name,
  is_required: 1,
  license_type: 'image',
});

/**
 * Combines several special cases: a name that differs from the holder's, an expiry date in 2099, a
 * food licence that `FACTS` doesn't require, and a head office's code in the field for the branch.
 */
const RECORD = {
  id: 4104,
  shop_name: '山居民宿',
  shop_type: '{"primaryId":6,"ids":[6,602]}',
  legal_person_name: '别人',
  legal_id_valid_to: '2099-12-31',
  mcc_info: { id: 201, special_qualification: '特种行业许可证' },
  special_licenses: [
    { 执照名称: '特种行业许可证', 图片: 'https://cdn/mcc.jpg' },
    { 执照名称: '消防合格证', 图片: 'https://cdn/fire.jpg' },
    { 执照名称: '食品经营许可证', 图片: 'https://cdn/food.jpg' },
  ],
  settlement_method: 'legal_person',
  cnaps_code: '03120000',
  cnaps_name: '山城银行',
};

/**
 * Lists one required licence, so the other two photos of `RECORD` must reach the body by other
 * ways: one through `mcc_info`, one as a licence sent before.
 */
const FACTS = {
  cityId: 1,
  districtId: 2,
  holder: HOLDER,
  hasReferrer: false,
  isCatering: true,
  qualifications: [qualification(62, '消防合格证')],
};

// The order matters as well: first the licences that the shop's categories require, then the one
// for `mcc_info`, then what is left of the earlier application.
test('keeps the name of each licence when a rejected application is sent again', () => {
  const sent = buildApplicationBody(formFromRecord(RECORD), FACTS);
  expect(JSON.parse(sent.special_licenses)).toEqual([
    { 执照名称: '消防合格证', 图片: 'https://cdn/fire.jpg' },
    { 执照名称: '特种行业许可证', 图片: 'https://cdn/mcc.jpg' },
    { 执照名称: '食品经营许可证', 图片: 'https://cdn/food.jpg' },
  ]);
  // The branch code 03120000 belongs to a head office, so it moves to `settlement_bank_code` and
  // leaves `cnaps_code` null. The expiry date 2099-12-31 is sent as 长期 (long-term).
  expect(sent).toMatchObject({
    shop_type: RECORD.shop_type,
    legal_person_name: '周哲',
    legal_id_valid_to: '长期',
    settlement_bank_name: '山城银行',
    settlement_bank_code: '03120000',
    cnaps_code: null,
  });
});

// Here the food licence is also a required one, so it moves up to second place. The photo from the
// earlier application must not appear beside the new one under the same name.
test('sends only the new photo after the user has replaced the food licence', () => {
  const qualifications = [qualification(62, '消防合格证'), qualification(63, '食品经营许可证')];
  const form = { ...formFromRecord(RECORD), foodLicense: 'https://cdn/new.jpg' };
  const { special_licenses } = buildApplicationBody(form, { ...FACTS, qualifications });
  expect(JSON.parse(special_licenses)).toEqual([
    { 执照名称: '消防合格证', 图片: 'https://cdn/fire.jpg' },
    { 执照名称: '食品经营许可证', 图片: 'https://cdn/new.jpg' },
    { 执照名称: '特种行业许可证', 图片: 'https://cdn/mcc.jpg' },
  ]);
});

// In both cases `special_qualification` holds the photo's URL instead of a name. The name then
// comes from the entry with the same photo, or is the general 资质证明 if that entry has only the URL
// too. The photo must be sent once, not once per source.
test.each([
  ['the name is in the list of licences', '特种行业许可证', '特种行业许可证'],
  ['the list of licences has no name either', 'https://cdn/mcc.jpg', '资质证明'],
])('keeps the photo of a licence that was stored without its name: %s', (_what, 执照名称, name) => {
  const url = 'https://cdn/mcc.jpg';
  const form = formFromRecord({
    ...RECORD,
    mcc_info: { id: 201, special_qualification: url },
    special_licenses: [{ 执照名称, 图片: url }],
  });
  expect(JSON.parse(buildApplicationBody(form, FACTS).special_licenses)).toEqual([{ 执照名称: name, 图片: url }]);
});

/** Returns the rows of the section 四、结算信息 (settlement), by their labels. */
function settlementOf(record: MerchantApplicationRecord) {
  // The `!` makes a test fail at once if the section's title changes.
  const { facts } = getRecordSections(record).find(({ title }) => title === '四、结算信息')!;
  // Skips empty entries and those without a `value`, so the result holds only rows of text.
  return Object.fromEntries(facts.flatMap((fact) => (fact && 'value' in fact ? [[fact.label, fact.value]] : [])));
}

test('shows the bank account of an old application that has no settlement method', () =>
  expect(settlementOf({ id: 1, bank_card: '8801260000458837' })).toMatchObject({
    '对公银行卡号：': '8801260000458837',
  }));

// The branch row keeps the stored name and code, while the bank row borrows the name from the
// branch.
test("shows the bank of an old application that has the bank's name in the field for the branch", () => {
  expect(settlementOf(RECORD)).toMatchObject({
    '法人银行卡开户银行：': '山城银行',
    '法人银行卡联行号：': '山城银行（03120000）',
  });
});

// A round trip: the body that was sent is read back as a record and must produce the same body
// again.
test('sends a rejected application again with all its values', () => {
  // Gives each empty text field a value made from its own name, so a field that is lost or swapped
  // on the way shows up in the comparison. Fields that need a valid format, such as dates, codes
  // and amounts, are then overwritten.
  const texts = Object.entries(EMPTY).filter(([, value]) => value === '');
  const filled: MerchantApplyFormData = {
    ...EMPTY,
    ...Object.fromEntries(texts.map(([name]) => [name, `${name} 1`])),
    staticPlateType: 'paper_print',
    shopCategories: { primaryId: 6, ids: [6, 602] },
    shopLatitude: 26.6,
    shopLongitude: 106.6,
    storefrontPhotos: ['https://cdn/front.jpg'],
    businessLicenseValidFrom: '2019-03-07',
    businessLicenseValidTo: '长期',
    legalIdValidFrom: '2019-06-12',
    legalIdValidTo: '2039-06-12',
    cnapsCode: '313701098010',
    registeredCapital: '100',
    realPayCapital: '50',
  };
  // Both methods are needed, because each sends the bank account that the other leaves out.
  for (const settlementMethod of ['legal_person', 'corporate'] as const) {
    const sent = buildApplicationBody({ ...filled, settlementMethod, corporateCnapsCode: '313701098010' }, FACTS);
    expect(buildApplicationBody(formFromRecord({ ...sent, id: 1 }), FACTS)).toEqual(sent);
  }
});

// The form still contains a code and a referrer's id, so only `hasReferrer` can cause the nulls.
test("doesn't send a referral code if the merchant already has a referrer", () => {
  const form = { ...EMPTY, employeeId: 'TALENT88', recommenderUuid: 'azhe' };
  expect(buildApplicationBody(form, { ...FACTS, hasReferrer: true })).toMatchObject({
    employee_id: null,
    recommender_uuid: null,
  });
});

// The personal card is filled in although the company account is selected, and must be dropped.
// The company's number loses its spaces.
test('sends no personal bank card if the merchant has chosen the company account', () => {
  const form = {
    ...EMPTY,
    settlementMethod: 'corporate' as const,
    bankCard: '8801 2600 0045 8837',
    legalRepresentativeBankCard: '6228480012345676021',
  };
  expect(buildApplicationBody(form, FACTS)).toMatchObject({
    bank_card: '8801260000458837',
    legal_representative_bank_card: null,
  });
});

// One 亿 is 10,000 万, so 1亿5千万 gives 10,000 + 5,000 = 15,000. Amounts in yuan are divided by
// 10,000, as in 1,000,000元 → 100, but a small one such as 500元 is taken to be in 万 already. Text
// that isn't a plain amount gives undefined, not 0.
test.each([
  ['1,000', 1000],
  ['１００万', 100],
  ['123.4567', 123.4567],
  ['1,000,000元', 100],
  ['10000圆整', 1],
  ['500元', 500],
  ['20000万元', 20_000],
  ['5亿元', 50_000],
  ['0.07亿', 700],
  ['1亿2000万元', 12_000],
  ['1亿零500万元', 10_500],
  ['1亿5千万', 15_000],
  ['3千万元', 3000],
  ['约100', undefined],
])('reads the registered capital in units of 10,000 yuan: %s → %s', (text, capital) =>
  expect(parseCapitalInWan(text)).toBe(capital),
);

// Step 6 exists only for a company account that needs the transfer, so the first draft ends at 5
// and the second at 6. An unreadable step opens step 1, and a draft without one starts at 0.
test.each([
  [{ step: 6, settlementMethod: 'legal_person' }, 5],
  [{ step: 9, settlementMethod: 'corporate', bankCard: '12345678' }, 6],
  [{ step: 'x' }, 1],
  [{}, 0],
])('opens a draft at the step where the user stopped, if it still exists: %j → step %i', (draft, step) =>
  expect(formFromDraft(draft).step).toBe(step),
);

// The two cases reach the same result through different halves of the condition in
// `moveHeadOfficeToBank`.
test.each([
  ['the code of a head office', { cnapsCode: '03120000', cnapsName: '山城银行' }],
  ['a bank’s name without a code', { cnapsCode: '', cnapsName: '山城银行' }],
])('shows the bank of an old draft in the field for the bank, not for the branch: %s', (_what, branch) =>
  expect(formFromDraft({ ...branch, settlementMethod: 'legal_person' })).toMatchObject({
    settlementBankName: '山城银行',
    cnapsCode: '',
    cnapsName: '',
  }),
);

// Consent and the current step don't count as content, whereas one uploaded photo does.
test.each([
  [{ agreed: true, step: 1 }, false],
  [{ shopCity: '贵阳市' }, true],
  [{ qualificationUploads: { 7: 'https://cdn/fire.jpg' } }, true],
])('saves a draft only if the user has filled in something: %j → %s', (draft, isWorth) =>
  expect(hasContent(formFromDraft(draft))).toBe(isWorth),
);

/**
 * The top category 6 counts towards the limit, so adding four subcategories makes five ids.
 */
const FIVE_CATEGORIES = [601, 602, 603, 604].reduce(toggleCategory, selectTopCategory(6));

// A sixth id leaves the choice unchanged instead of replacing an earlier one.
test('allows at most five shop categories', () =>
  expect(toggleCategory(FIVE_CATEGORIES, 605)).toEqual(FIVE_CATEGORIES));

// Without a new main category, `primaryId` would still point to 602, which is no longer in `ids`.
test('chooses another main category when the user removes the current one', () =>
  expect(toggleCategory({ ...FIVE_CATEGORIES, primaryId: 602 }, 602)).toEqual({
    primaryId: 6,
    ids: [6, 601, 603, 604],
  }));

test("doesn't mention a template for a licence that has none", () =>
  expect(createQualificationPhotoRequest(62, '消防合格证', null).text).toBe(
    '用途说明：消防合格证用于特殊行业资质审核。\n\n请选择图片来源：',
  ));

// Spaces, including the full-width one inside the name, don't count as a difference. Neither does
// the kind of dot between the parts of a name, nor its absence.
test('asks for a letter of authorization only if the licence names another person', () => {
  const named = (businessLicenseLegalRepresentative: string) => ({ ...EMPTY, businessLicenseLegalRepresentative });
  expect(needsAuthorizationLetter(named('周　哲 '), HOLDER)).toBe(false);
  expect(needsAuthorizationLetter(named('许佳宁'), HOLDER)).toBe(true);
  for (const onLicence of ['买买提•艾力', '买买提.艾力', '买买提艾力'])
    expect(needsAuthorizationLetter(named(onLicence), { ...HOLDER, realName: '买买提·艾力' })).toBe(false);
});

describe('before the next step of a merchant application', () => {
  // `region` passes all checks with these facts, as the last case shows, so each other case fails
  // only because of the one thing it changes.
  const loaded: LoadedData = { ...FACTS, regionAgentStatus: 'no' };
  const region = { ...EMPTY, step: 1, shopCity: '贵阳市', staticPlateType: 'paper_print' };
  test.each([
    ['the district is missing', region, { ...loaded, districtId: null }, '请选择完整的开店区域（城市与区县）'],
    [
      'the agent code is not verified',
      { ...region, agentInviteCode: 'LMRAG-1' },
      loaded,
      '已填写代理商识别码，请先点「验证」确认，或清空后再继续',
    ],
    ['the code of the 达人 is not verified', { ...region, employeeId: 'A1' }, loaded, '请先查询并确认达人信息'],
    ['nothing if all is complete', region, loaded, undefined],
  ])("shows the merchant what to correct on the page for the shop's region: %s", (_what, form, facts, problem) =>
    expect(findFirstProblem(regionChecks(form, facts))).toBe(problem),
  );

  // An undefined list means that it is still loading. Treating it like an empty list would let the
  // merchant continue without the required photos.
  test('waits until the list of required licences has loaded', () =>
    expect(findFirstProblem(lastStepChecks({ ...EMPTY, step: 5 }, { ...loaded, qualifications: undefined }))).toBe(
      '正在加载资质要求，请稍候重试',
    ));
});

// Storefront photos and the licence's expiry date stay, while the photo that shows the legal
// representative goes. The draft was saved at step 5 and must reopen at step 1.
test('after signing out, removes ID numbers and document photos from a draft in the browser', async () => {
  const left = { shopName: '面馆', storefrontPhotos: ['front.jpg'], businessLicenseValidTo: '长期' };
  const privateValues = {
    businessLicense: '91520115MA6DQ0000X',
    legalRepresentativeIdCard: HOLDER.idCard,
    legalRepresentativeStorePhoto: 'face.jpg',
    bankCard: '6222020111122220000',
    qualificationUploads: { 7: 'food.jpg' },
    mccQualificationUploads: ['tea.jpg'],
  };
  // This isn't a field of the form; the draft store names it separately as private.
  const account = { legalPersonIdCard: HOLDER.idCard };
  await merchantDrafts.save('zhou', { ...EMPTY, ...left, ...privateValues, ...account, step: 5 });
  await clearPrivateDraftData();
  const stored = (await storage.getItem('merchant_apply_draft'))!;
  expect(formFromDraft(JSON.parse(stored) as Record<string, unknown>)).toEqual({ ...EMPTY, ...left, step: 1 });
  // `formFromDraft` ignores keys that aren't form fields, so only the raw text can show that the
  // account's ID number is gone too.
  expect(stored).not.toContain(HOLDER.idCard);
});
