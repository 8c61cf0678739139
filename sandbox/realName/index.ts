/*
 * Plays the identity check: it returns the text of a card, stores the user's application in
 * `user.realName`, and reports its state. The outcome doesn't depend on the data sent, but on
 * `nextStatus`, which events set beforehand. Other events rewrite the record of one sample user or
 * replace the next recognition reply.
 */
import type { RealnameApplication } from '../../src/api/account/realName';
import type { IdCardFields } from '../../src/api/base/documentRecognition';
import { daysAgo, formatDateTime } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, refuse, Reply } from '../core/replies';
import type { User } from '../core/users';
import { toAuthStatus, type RealName } from './RealName';

/**
 * Shared by the endpoint and the fake replies, which must name the same path to take its place.
 */
const RECOGNITION_PATH = '/frontend/account/verify.idcard.ocr';

const CARD_BACK: IdCardFields = {
  begin: '20190612',
  end: '20390612',
  department: '贵阳市公安局观山湖分局',
  orderid: 'ocr-back',
};

/** Adds the endpoints for verifying a user's identity with photos of the identity card (实名认证). */
export function addEndpoints(server: LocalServer): void {
  /** The result of new applications. Events on the control page change it. */
  let nextStatus: RealName['status'] = 'success';

  // The photo itself is not examined: any `side` other than 'front' gives the back. On the front,
  // sex and birth date come from the card number. In the default number the 17th digit is 2, which
  // is even and gives 女, and digits 7 to 14 give 19960418.
  server.addEndpoint<'verifyIdCardOcr'>(
    `POST ${RECOGNITION_PATH}`,
    requireSignIn(({ user, body }) =>
      ok({ error_code: 0, result: body.side === 'front' ? readCardFront(user) : CARD_BACK }),
    ),
  );

  server.addEndpoint<'getRealnameAuthStatus'>(
    'GET /user/realname/status',
    requireSignIn(({ user: { realName, joinedAt } }) => {
      if (realName) return ok(toAuthStatus(realName));
      // Accounts older than a year have no record until they apply, newer ones have an empty record: the app must
      // handle both.
      return joinedAt < daysAgo(365) ? new Reply(200, ok(null)) : ok({ status: 'none' });
    }),
  );

  // Unlike the status endpoint, this one returns the full card number, so it requires a successful
  // verification.
  server.addEndpoint<'getRealnameIdCardForMerchant'>(
    'GET /user/realname/id-card-for-merchant',
    requireSignIn(({ user: { realName: existing } }) =>
      existing?.status === 'success'
        ? ok({ realName: existing.realName, idCard: existing.idCard })
        : refuse('请先完成实名认证'),
    ),
  );

  server.addEndpoint<'submitRealnameAuth'>(
    'POST /user/realname/submit',
    requireSignIn(({ user, body }) => {
      // Only a success is final. A pending or failed application can be sent again, and the new
      // one replaces it.
      if (user.realName?.status === 'success') return refuse('您已完成实名认证');
      const { realName: name, idCard } = body as RealnameApplication;
      user.realName = {
        status: nextStatus,
        realName: name,
        idCard,
        authTime: formatDateTime(new Date()),
        rejectReason: nextStatus === 'failed' ? REJECT_REASON : undefined,
      };
      if (nextStatus === 'success') return okWithMessage('实名认证已通过', { status: 'approved' });
      return okWithMessage(nextStatus === 'pending' ? '资料已提交，等待人工审核' : REJECT_REASON, {
        status: nextStatus,
      });
    }),
  );

  // These three affect later applications of every user; records that already exist keep their
  // status.
  server.addEvent('实名认证', '之后提交的：当场通过', () => (nextStatus = 'success'));
  server.addEvent('实名认证', '之后提交的：等待审核', () => (nextStatus = 'pending'));
  server.addEvent('实名认证', '之后提交的：不通过', () => (nextStatus = 'failed'));

  // The order of the spread matters: the card's data and the current time are only defaults, an
  // existing record overrides them, and the status and reason after it replace the old ones. A
  // user who has applied before thus keeps the submitted name and time.
  const setLinsStatus = (status: RealName['status']) => () => {
    const lin = server.users.findByPhone('13800000001')!;
    const { realname = '', idcard = '' } = readCardFront(lin);
    lin.realName = {
      realName: realname,
      idCard: idcard,
      authTime: formatDateTime(new Date()),
      ...lin.realName,
      status,
      rejectReason: status === 'failed' ? REJECT_REASON : undefined,
    };
  };
  server.addEvent('实名认证', '林晓雨：已通过', setLinsStatus('success'));
  server.addEvent('实名认证', '林晓雨：审核中', setLinsStatus('pending'));
  server.addEvent('实名认证', '林晓雨：未通过', setLinsStatus('failed'));

  const nextRecognition = (data: object) => () =>
    server.fakeReplies.add({ path: RECOGNITION_PATH, times: 1, body: ok(data) });
  server.addEvent('实名认证', '下一张身份证识别不出', nextRecognition({ error_code: 223002, reason: '图片模糊' }));
  server.addEvent(
    '实名认证',
    '下一张身份证只认出一半',
    nextRecognition({ error_code: 0, result: { realname: '林晓雨', sex: null, orderid: 'ocr-half' } }),
  );
}

/**
 * Declared below the code that uses it, which works because the handlers read it only after the
 * module has loaded.
 */
const REJECT_REASON = '人脸与身份证照片不一致，请重新拍摄';

/** Returns the text on the card. Any photo counts as the card of the user who sends it. */
const readCardFront = ({ profile, idCard = '520115199604180026' }: User): IdCardFields => ({
  realname: profile.nickname,
  idcard: idCard,
  sex: Number(idCard[16]) % 2 === 1 ? '男' : '女',
  nation: '汉',
  born: idCard.slice(6, 14),
  address: '贵州省贵阳市观山湖区云栖路8号',
  orderid: 'ocr-front',
});
