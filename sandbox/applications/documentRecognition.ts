/*
 * Simulates reading business licences and checking bank cards, without looking at any image. The
 * normal licence reply is built from the signed-in user's name. Events queue a different reply for
 * the next request to the same path, to show missing dates, another person's document, a refusal
 * or a slow answer.
 */
import type { BusinessLicenseFields } from '../../src/api/base/documentRecognition';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, refuse } from '../core/replies';

/**
 * Shared by the endpoint and the queued replies, which must name the same path to take effect.
 */
const LICENCE_RECOGNITION_PATH = '/frontend/account/verify.business.license.ocr';

/** A person without an account, for documents that don't belong to the applicant. */
const OTHER_PERSON = { name: '许佳宁', idCard: '52011519940307252X' };

const SLOW_MS = 3000;

/**
 * Fields with an empty value are left out of the rows altogether, as if the licence didn't show
 * them.
 */
const createLicenceFields = (representative: string, term: string): BusinessLicenseFields => ({
  res: Object.entries({
    单位名称: '贵阳慢时光餐饮有限公司',
    类型: '有限责任公司（自然人独资）',
    法人: representative,
    地址: '贵州省贵阳市观山湖区林泉街道花果街36号',
    成立日期: '2019年3月7日',
    有效期: term,
    社会信用代码: '91520115MA6HX2B47K',
    经营范围: '餐饮服务；食品销售；咖啡豆及咖啡器具零售。',
  })
    .filter(([, value]) => value)
    .map(([name, value]) => ({ name, value })),
});

/**
 * Adds the endpoints that read uploaded business licences, and those that verify that a bank card belongs to a person.
 */
export function addDocumentRecognitionEndpoints(server: LocalServer): void {
  const toRecognitionReply = (result: BusinessLicenseFields) => ok({ error_code: 0, result });

  server.addEndpoint<'verifyBusinessLicenseOcr'>(
    `POST ${LICENCE_RECOGNITION_PATH}`,
    requireSignIn(({ user }) =>
      toRecognitionReply(createLicenceFields(user.realName?.realName ?? user.profile.nickname ?? '', '长期')),
    ),
  );

  server.addEndpoint<'verifyBankCard3Elements'>(
    'POST /user/bankcard/verify-3-elements',
    requireSignIn(({ body: { realName, idCard, bankcard } }) => {
      // Name and id number must belong to the same user, so a mix of two users' data fails. The
      // second condition accepts one person without an account.
      const isKnownPerson =
        server.users.all().some((each) => each.realName?.idCard === idCard && each.realName?.realName === realName) ||
        (realName === OTHER_PERSON.name && idCard === OTHER_PERSON.idCard);
      // Companies can't hold personal cards, so `isKnownPerson` is false for their names. Card numbers that end in 0000
      // are never valid.
      const isPersonalCard = /^\d{16,19}$/.test(bankcard) && !bankcard.endsWith('0000');
      return isKnownPerson && isPersonalCard ? okWithMessage('验证通过') : refuse('姓名、身份证号与银行卡号不一致');
    }),
  );

  // The body is built when the event is registered, so it carries a fixed name whoever is signed
  // in. `times: 1` limits it to one request.
  const addNextLicenceEvent = (label: string, body: object, delayMs?: number) =>
    server.addEvent('商家和代理', `下一张营业执照${label}`, () =>
      server.fakeReplies.add({ path: LICENCE_RECOGNITION_PATH, times: 1, body, delayMs }),
    );
  addNextLicenceEvent(
    '的有效期是起止日期',
    toRecognitionReply(createLicenceFields('陈建国', '2015年3月1日至2035年2月28日')),
  );
  addNextLicenceEvent('没有有效期', toRecognitionReply(createLicenceFields('陈建国', '')));
  addNextLicenceEvent('是别人的', toRecognitionReply(createLicenceFields(OTHER_PERSON.name, '长期')));
  // An empty list is still a successful reply, unlike the refusal below.
  addNextLicenceEvent('什么也识别不出', toRecognitionReply({ res: [] }));
  addNextLicenceEvent('被拒绝识别', refuse('图片不是营业执照'));
  addNextLicenceEvent('识别得很慢', toRecognitionReply(createLicenceFields('陈建国', '长期')), SLOW_MS);

  // Sends the id number with a small x, while the card check above compares it exactly, with a
  // capital X.
  server.addEvent('商家和代理', '下一张身份证是许佳宁的（尾号 x）', () =>
    server.fakeReplies.add({
      path: '/frontend/account/verify.idcard.ocr',
      times: 1,
      body: ok({ error_code: 0, result: { realname: OTHER_PERSON.name, idcard: OTHER_PERSON.idCard.toLowerCase() } }),
    }),
  );
}
