/*
 * Tests the plain functions behind the settlement form: the checks before sending, the request
 * fields for companies and persons, the method that is kept, and the message about the provider's
 * answer. No request is sent. The cases start from one valid personal card and override only what
 * they test.
 */
import type { LianlianSync } from '../../../api/account/settlementAccount';
import { EMPTY_BANK_ACCOUNT } from '../../../domains/money/bankAccount/useBankAccountFields';
import { findFirstProblem } from '../../../hooks/useFieldErrors';
import {
  getChangeChecks,
  getSettlementMethod,
  getSyncResult,
  toChangeRequest,
  type SettlementChange,
} from './settlementChange';

/**
 * Has the name of a person but none of a company, so switching the method to corporate is enough
 * to trigger the missing name.
 */
const INFO = { settlement_method: 'legal_person', settlement_account_name_canonical_legal_person: '陈 建国' } as const;

/**
 * Passes every check as it stands: 19 digits once the spaces are gone, a web address as the front,
 * and six digits as the back, the shortest file id accepted. The empty permit doesn't matter for a
 * personal card.
 */
const change: SettlementChange = {
  ...EMPTY_BANK_ACCOUNT,
  method: 'legal_person',
  smsCode: '604218',
  cardNumber: '6228 4800 1234 5676 021',
  bankName: '山城银行',
  bankCode: '03120000',
  cnapsCode: '03120000',
  cnapsName: '山城银行贵阳支行',
  permit: '',
  front: 'https://host/front.jpg',
  back: '202605',
};

// Each row sits just outside a limit: 15 digits where 16 are needed, a file id of 5 digits instead
// of 6, a company number of 7 characters instead of 8. The last row lacks the permit too, but the
// name is checked earlier in the list, so its message is the one expected.
test.each<[string, Partial<SettlementChange>, string | undefined]>([
  ['not if the payment provider already has the photos', {}, undefined],
  ['a card number of 15 digits', { cardNumber: '6228 4800 1234 567' }, '请输入 16–19 位数字银行卡号'],
  ['a verification code of 5 digits', { smsCode: '60421' }, '请输入 6 位短信验证码'],
  ['no photo of the back of the card', { back: '20260' }, '请上传银行卡正反面，或使用「恢复进件已传」。'],
  ['an incomplete company account number', { method: 'corporate', cardNumber: '5200 143' }, '请填写完整的对公账号'],
  [
    'no company name for a company account',
    { method: 'corporate', cardNumber: '5200 1433 6360 5000 1234' },
    '进件缺少营业执照企业名称，无法使用对公结算，请联系客服完善资料。',
  ],
])('refuses a new settlement account with invalid or missing data: %s', (_, changed, problem) => {
  expect(findFirstProblem(getChangeChecks({ ...change, ...changed }, INFO))).toBe(problem);
});

test('sends the bank of a company account in the fields for companies', () => {
  const own = { account_number: '6228480012345676021', corporate_open_permit_url: null };
  expect(toChangeRequest(change)).toMatchObject({
    ...own,
    settlement_bank_code: '03120000',
    cnaps_name: '山城银行贵阳支行',
  });
  // The branch code equals the bank code here, which isn't a branch code, so it must not be sent.
  // The corporate case below uses one of 12 digits, which is.
  expect(toChangeRequest(change).cnaps_code).toBeUndefined();
  expect(toChangeRequest({ ...change, method: 'corporate', cnapsCode: '310520115001' })).toMatchObject({
    corporate_settlement_bank_name: '山城银行',
    corporate_settlement_bank_code: '03120000',
    corporate_cnaps_code: '310520115001',
  });
});

// A named method wins. Without one the account type decides, and with neither the result is a
// personal card.
test.each([
  [{ settlement_method: 'legal_person' }, 'legal_person'],
  [{ settlement_method: null, lianlian_settle_account_type: 'BANK_ACCOUNT_CORPORATE' }, 'corporate'],
  [{}, 'legal_person'],
])('keeps the settlement method when the merchant changes the card: %j → %s', (info, method) =>
  expect(getSettlementMethod(info)).toBe(method),
);

test.each<[string, LianlianSync | undefined, string, boolean]>([
  ['refused', { attempted: true, ret_msg: '户名不符' }, '连连侧未受理：户名不符。', true],
  ['photos not uploaded', { skipped_reason: 'lianlian_doc_upload_failed' }, '进件证照图片上传连连换 doc_id 失败', true],
  ['not submitted', { skipped_reason: 'no_sub_mchid' }, '已保存\n\n未检测到连连子商户号', false],
  ['accepted', { attempted: true, lianlian_accepted: true }, '已保存\n\n连连已受理变更申请', false],
  ['no information', undefined, '已保存', false],
])('shows whether the payment provider has accepted the new bank card: %s', (_, sync, begins, isRefused) => {
  // Only the beginning is compared, so the advice that follows in the message can change without
  // breaking the test.
  const outcome = getSyncResult(sync);
  expect([outcome.message.startsWith(begins), outcome.isRefused]).toEqual([true, isRefused]);
});
