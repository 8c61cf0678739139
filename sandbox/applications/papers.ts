/*
 * Imitates the recognition of business licences and the bank's check of a card holder. Normally
 * the licence endpoint returns a licence in the name of the signed-in person. The events prepare a
 * different reply for a single request through `platform.faked`, so a tester fires one first and
 * then uploads a picture in the app.
 */
import type { BusinessLicenseFields } from '../../src/api/base/documentRecognition';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, refuse } from '../core/replies';

/**
 * Shared by the endpoint and the prepared replies, which have to name the same path.
 */
const RECOGNITION = '/frontend/account/verify.business.license.ocr';

/** Whose licence it is when it isn't the applicant's own. */
const OTHER = { name: '许佳宁', idCard: '52011519940307252X' };

const SLOW_MS = 3000;

/**
 * Fields with an empty value are left out entirely: with '' as the term, the result has no entry
 * for 有效期.
 */
const licenceOf = (representative: string, term: string): BusinessLicenseFields => ({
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

/** Reading the papers of an applicant, and asking the bank whose a card is. */
export function papers(platform: Platform): void {
  const read = (result: BusinessLicenseFields) => ok({ error_code: 0, result });

  platform.on<'verifyBusinessLicenseOcr'>(
    `POST ${RECOGNITION}`,
    signedIn(({ person }) => read(licenceOf(person.realName?.realName ?? person.profile.nickname ?? '', '长期'))),
  );

  platform.on<'verifyBankCard3Elements'>(
    'POST /user/bankcard/verify-3-elements',
    signedIn(({ body: { realName, idCard, bankcard } }) => {
      // Name and number must belong to the same person. The comparison is case-sensitive, so the
      // number in `OTHER` needs its capital X.
      const isPerson =
        platform.people
          .all()
          .some((each) => each.realName?.idCard === idCard && each.realName?.realName === realName) ||
        (realName === OTHER.name && idCard === OTHER.idCard);
      // The bank knows no company as the holder of a personal card.
      const isCard = /^\d{16,19}$/.test(bankcard) && !bankcard.endsWith('0000');
      return isPerson && isCard ? done('验证通过') : refuse('姓名、身份证号与银行卡号不一致');
    }),
  );

  // The body is built when the events are registered, while the reply is queued each time the
  // event fires.
  const next = (label: string, body: object, delayMs?: number) =>
    platform.event('商家和代理', `下一张营业执照${label}`, () =>
      platform.faked.add({ path: RECOGNITION, times: 1, body, delayMs }),
    );
  next('的有效期是起止日期', read(licenceOf('陈建国', '2015年3月1日至2035年2月28日')));
  next('没有有效期', read(licenceOf('陈建国', '')));
  next('是别人的', read(licenceOf(OTHER.name, '长期')));
  next('什么也识别不出', read({ res: [] }));
  next('被拒绝识别', refuse('图片不是营业执照'));
  next('识别得很慢', read(licenceOf('陈建国', '长期')), SLOW_MS);

  // Same number as in `OTHER`, but ending in a small x, which the card check above does not accept
  // as it stands.
  platform.event('商家和代理', '下一张身份证是许佳宁的（尾号 x）', () =>
    platform.faked.add({
      path: '/frontend/account/verify.idcard.ocr',
      times: 1,
      body: ok({ error_code: 0, result: { realname: OTHER.name, idcard: OTHER.idCard.toLowerCase() } }),
    }),
  );
}
