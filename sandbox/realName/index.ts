import type { RealnameApplication } from '../../src/api/account/realName';
import type { IdCardFields } from '../../src/api/base/documentRecognition';
import { daysAgo, localTime } from '../core/localTime';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, refuse, Reply } from '../core/replies';
import { asOwnerSees, type RealName } from './record';

const RECOGNITION = '/frontend/account/verify.idcard.ocr';

const BACK: IdCardFields = {
  begin: '20190612',
  end: '20390612',
  department: '贵阳市公安局观山湖分局',
  orderid: 'ocr-back',
};

/** Proving who one is with the photographs of an identity card. */
export function endpoints(platform: Platform): void {
  /** How the next application ends. */
  let verdict: RealName['status'] = 'success';

  platform.on<'verifyIdCardOcr'>(
    `POST ${RECOGNITION}`,
    signedIn(({ person, body }) => ok({ error_code: 0, result: body.side === 'front' ? frontOf(person) : BACK })),
  );

  platform.on<'getRealnameAuthStatus'>(
    'GET /user/realname/status',
    signedIn(({ person: { realName, joinedAt } }) => {
      if (realName) return ok(asOwnerSees(realName));
      // Accounts got an empty record only later on: older ones have none until they apply.
      return joinedAt < daysAgo(365) ? new Reply(200, ok(null)) : ok({ status: 'none' });
    }),
  );

  platform.on<'getRealnameIdCardForMerchant'>(
    'GET /user/realname/id-card-for-merchant',
    signedIn(({ person: { realName: known } }) =>
      known?.status === 'success' ? ok({ realName: known.realName, idCard: known.idCard }) : refuse('请先完成实名认证'),
    ),
  );

  platform.on<'submitRealnameAuth'>(
    'POST /user/realname/submit',
    signedIn(({ person, body }) => {
      if (person.realName?.status === 'success') return refuse('您已完成实名认证');
      const { realName: name, idCard } = body as RealnameApplication;
      person.realName = {
        status: verdict,
        realName: name,
        idCard,
        authTime: localTime(new Date()),
        rejectReason: verdict === 'failed' ? REASON : undefined,
      };
      if (verdict === 'success') return done('实名认证已通过', { status: 'approved' });
      return done(verdict === 'pending' ? '资料已提交，等待人工审核' : REASON, { status: verdict });
    }),
  );

  platform.event('实名认证', '之后提交的：当场通过', () => (verdict = 'success'));
  platform.event('实名认证', '之后提交的：等待审核', () => (verdict = 'pending'));
  platform.event('实名认证', '之后提交的：不通过', () => (verdict = 'failed'));

  const settle = (status: RealName['status']) => () => {
    const lin = platform.people.withPhone('13800000001')!;
    const { realname = '', idcard = '' } = frontOf(lin);
    lin.realName = {
      realName: realname,
      idCard: idcard,
      authTime: localTime(new Date()),
      ...lin.realName,
      status,
      rejectReason: status === 'failed' ? REASON : undefined,
    };
  };
  platform.event('实名认证', '林晓雨：已通过', settle('success'));
  platform.event('实名认证', '林晓雨：审核中', settle('pending'));
  platform.event('实名认证', '林晓雨：未通过', settle('failed'));

  const nextRecognition = (data: object) => () => platform.faked.add({ path: RECOGNITION, times: 1, body: ok(data) });
  platform.event('实名认证', '下一张身份证识别不出', nextRecognition({ error_code: 223002, reason: '图片模糊' }));
  platform.event(
    '实名认证',
    '下一张身份证只认出一半',
    nextRecognition({ error_code: 0, result: { realname: '林晓雨', sex: null, orderid: 'ocr-half' } }),
  );
}

const REASON = '人脸与身份证照片不一致，请重新拍摄';

/** The platform reads every photograph as the card of whoever sends it. */
const frontOf = ({ profile, idCard = '520115199604180026' }: Person): IdCardFields => ({
  realname: profile.nickname,
  idcard: idCard,
  sex: Number(idCard[16]) % 2 === 1 ? '男' : '女',
  nation: '汉',
  born: idCard.slice(6, 14),
  address: '贵州省贵阳市观山湖区云栖路8号',
  orderid: 'ocr-front',
});
