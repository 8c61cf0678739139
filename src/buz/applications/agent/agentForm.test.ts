/*
 * Tests the rules of the agent form without rendering it: the document checks, the need for a
 * letter of authorization, and the conversions between draft, form, request body and record. One
 * complete set of documents serves as the base, and each case overrides only the fields it is
 * about, so an expected message can come from nothing else.
 */
import { findFirstProblem } from '../../../hooks/useFieldErrors';
import { buildApplicationBody, formFromRecord } from './agentApplication';
import { EMPTY, formFromDraft, hasContent } from './agentForm';
import { authorizationLetterRequired, documentStepChecks, getCardHolderName, type Applicant } from './checks';

/**
 * The ID number ends in a capital X, so that a case below can give the same number with a small x
 * and still expect a match.
 */
const applicant: Applicant = { name: '陈建国', phone: '13800000002', idCard: '52010219780923311X' };

/** Step 2 (documents) with all required fields filled in. */
const documents = {
  ...EMPTY,
  step: 2,
  subjectName: '贵阳云栖商务服务有限公司',
  subjectType: 'SUBJECT_TYPE_ENTERPRISE',
  businessLicenseNo: '91520115MA6HX2B47K',
  businessLicenseUrl: 'https://cdn/licence.jpg',
  businessLicenseValidFrom: '2019-03-07',
  businessLicenseValidTo: '长期',
  businessLicenseRegisteredAddress: '林泉街道36号',
  businessLicenseBusinessScope: '商务服务',
  businessLicenseLegalRepresentative: '陈建国',
  legalPersonIdCard: applicant.idCard,
  legalIdFrontUrl: 'https://cdn/front.jpg',
  legalIdBackUrl: 'https://cdn/back.jpg',
  legalIdValidFrom: '2019-06-12',
  legalIdValidTo: '2039-06-12',
  bankAccount: '6228480012345676021',
  bankName: '山城银行',
};

// The base keeps the account type from EMPTY, which counts as a personal card and needs 16 to 19
// digits. The same length of 15 digits therefore fails for a card but passes once the type is
// corporate.
test.each([
  ['none for a bank card number of 19 digits', {}, undefined],
  ['a bank card number of 15 digits', { bankAccount: '622848001234567' }, '银行卡号应为16-19位数字'],
  [
    'none for a company account number of 15 digits',
    { bankAccount: '520101200999006', settlementAccountType: 'corporate' },
    undefined,
  ],
  [
    'a company account number of 5 digits',
    { bankAccount: '52010', settlementAccountType: 'corporate' },
    '请填写完整的对公账号',
  ],
  ['an ID number of 17 characters', { legalPersonIdCard: '52010219780923311' }, '请填写18位法人身份证号'],
] as const)('shows an error for an invalid account or ID number: %s', (_what, changes, problem) =>
  expect(findFirstProblem(documentStepChecks({ ...documents, ...changes }))).toBe(problem),
);

// Either difference is enough to need the letter. The second case keeps the ID number and changes
// the name; the third keeps the name and changes the number, so it passes the name comparison and
// is caught by the second one.
test.each([
  ['not for the same name with a space', '陈 建国', '52010219780923311x', false],
  ['for another name', '许佳宁', applicant.idCard, true],
  ['for the same name with another ID number', '陈建国', '520115199403072528', true],
])(
  'asks for a letter of authorization if the licence names another person: %s',
  (_who, businessLicenseLegalRepresentative, legalPersonIdCard, isNeeded) =>
    expect(
      authorizationLetterRequired(
        { ...documents, businessLicenseLegalRepresentative, legalPersonIdCard },
        applicant,
      ) !== undefined,
    ).toBe(isNeeded),
);

test('sends names such as 买买提·艾力 with the standard dot, whichever dot the licence uses', () => {
  // The two names differ in the dot and in the spaces around it, yet both must end up in the same
  // form.
  const form = { ...documents, legalPersonName: '买买提•艾力', businessLicenseLegalRepresentative: '买买提 . 艾力' };
  // The legal person's own name is filled in, so it is used before the name on the licence.
  expect(getCardHolderName(form)).toBe('买买提·艾力');
  expect(buildApplicationBody(form, { cityId: 520100, districtId: 520115 })).toMatchObject({
    legal_person_name: '买买提·艾力',
    business_license_legal_representative: '买买提·艾力',
  });
});

test('opens a damaged draft of an application at a step that exists', () => {
  // Step 7 is cut to the last step, 3. The city id is dropped because it was stored as text, while
  // the name stays for a new lookup. The far expiry date turns into the word for no expiry.
  const draft = formFromDraft({ step: 7, regionCity: '贵阳市', regionCityId: '520100', legalIdValidTo: '2099-12-31' });
  expect(draft).toMatchObject({ step: 3, regionCity: '贵阳市', regionCityId: null, legalIdValidTo: '长期' });
  expect(hasContent(draft)).toBe(true);
  // Step -1 is raised to 0, and idCard is not a field of the form, so nothing of this draft
  // remains.
  expect(formFromDraft({ step: -1, idCard: '1' })).toEqual(EMPTY);
});

test('restores all fields of a rejected agent application except the email verification', () => {
  const sent = { ...documents, contactEmail: 'chen@example.com', contactEmailVerified: true, regionCity: '贵阳市' };
  // The city id gets into the record only through this second argument, as the form that was sent
  // has none. That is why the expected result adds 520100.
  const record = { ...buildApplicationBody(sent, { cityId: 520100, districtId: null }), status: 'rejected' };
  expect(formFromRecord(record)).toEqual({
    ...sent,
    step: 1,
    contactEmailVerified: false,
    regionCityId: 520100,
  });
});
