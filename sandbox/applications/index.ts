/*
 * Takes a merchant or agent application from submission to decision. Submitting checks the user,
 * stores the form through `Applications` and answers with the new id; lists and details then read
 * from that same state. Events play the staff's part: they call the review methods, and the
 * `onReview` callback turns a decision into a chat notice to the applicant. `asRow` shapes an
 * application for lists, and `asRecord` builds on it for the detail.
 */
import { Chat } from '../chat/Chat';
import { sendNotice } from '../chat/notices';
import { formatDateTime } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { notFound, ok, okWithMessage, paginate, refuse } from '../core/replies';
import { Applications, type ApplicantRole, type Application } from './Applications';
import { findBusinessCategory } from './businessCategories';
import { addDocumentRecognitionEndpoints } from './documentRecognition';
import { addFormLookupEndpoints } from './formLookups';

export { addDemoData } from './demoData';

/**
 * Used in the titles of the review notices. The `Record` type makes the compiler ask for an entry
 * when a new role is added.
 */
const ROLE_NAMES: Record<ApplicantRole, string> = { merchant: '商家入驻', agent: '代理商入驻' };

/** Adds the endpoints to apply as a merchant or an agent, and the reviews by the staff. */
export function addEndpoints(server: LocalServer): void {
  const applications = server.getState(Applications);
  const chat = server.getState(Chat);
  // A recommender stored on the user wins over the one in the form. The result is undefined if the
  // lookup finds nobody, so the field can be absent from an answer.
  const getRecommenderName = ({ user, form }: Application) =>
    server.users.findByUuid(user.recommenderId ?? String(form.recommender_uuid))?.profile.nickname;

  addFormLookupEndpoints(server);
  addDocumentRecognitionEndpoints(server);

  for (const role of ['merchant', 'agent'] as const) {
    const path = `/user/buz/${role}-apply`;

    server.addEndpoint<'getMerchantApplyCheck' | 'getAgentApplyCheck'>(
      `GET ${path}/check`,
      requireSignIn(({ user }) => ok({ hasPendingOrApproved: applications.hasPendingOrApproved(user, role) })),
    );

    server.addEndpoint<'getMerchantApplyList' | 'getAgentApplyList'>(
      `GET ${path}`,
      requireSignIn(({ user, query }) => {
        // A missing or empty `status` in the query keeps all of the user's applications for this
        // role.
        const matching = applications
          .findByUser(user, role)
          .filter(({ status }) => !query.status || status === query.status);
        const rows = matching.map((each) => ({ ...asRow(each), recommenderNickname: getRecommenderName(each) }));
        return ok(paginate(rows, query));
      }),
    );

    server.addEndpoint<'submitMerchantApplication' | 'submitAgentApplication'>(
      `POST ${path}`,
      requireSignIn(({ user, body }) => {
        // The order decides which refusal the user sees: someone without a verified name gets this
        // one, whatever they applied for before. The next check is given the role, so merchant and
        // agent applications are looked at separately.
        if (user.realName?.status !== 'success') return refuse('请先完成实名认证');
        if (applications.hasPendingOrApproved(user, role)) return refuse('您已提交过申请，请勿重复提交');
        // With `||`, an empty string falls through to the next choice. An agent's `shop_name` is
        // skipped: a form with shop name A and subject name B gives A for a merchant, but B for an
        // agent.
        const name = (role === 'merchant' && body.shop_name) || body.subject_name || user.profile.nickname;
        const { id, transfer } = applications.add({ role, user, name, form: body, at: new Date() });
        return okWithMessage('申请已提交，我们会在 3 个工作日内审核', { id, corporate_transfer_verify: transfer });
      }),
    );
  }

  server.addEndpoint<'getAgentApplyBasicInfo'>(
    'GET /user/buz/agent-apply/basic-info',
    requireSignIn(({ user: { realName, profile } }) =>
      realName?.status === 'success'
        ? ok({ name: realName.realName, phone: profile.phone, id_card: realName.idCard })
        : refuse('请先完成实名认证'),
    ),
  );

  // The pattern `:id` also fits the paths ending in `check` and `basic-info`. Those are registered
  // further up, so keep this loop after them in case the first match wins.
  for (const role of ['merchant', 'agent'] as const) {
    server.addEndpoint<'getMerchantApplyDetail' | 'getAgentApplyDetail'>(
      `GET /user/buz/${role}-apply/:id`,
      requireSignIn(({ user, params }) => {
        // Searches the user's own applications, so the id of somebody else's gives the same answer
        // as an unknown one. Path parameters are text, hence `String(id)`.
        const found = applications.findByUser(user, role).find(({ id }) => String(id) === params.id);
        return found
          ? ok({ ...asRecord(found), recommender_nickname: getRecommenderName(found) })
          : notFound('申请不存在');
      }),
    );
  }

  server.addEndpoint<'submitCorporateTransferVerify'>(
    'POST /user/buz/corporate-transfer-verify/submit',
    requireSignIn(({ user, body }) => {
      // Any `biz_type` other than `agent_apply` counts as a merchant application.
      const role = body.biz_type === 'agent_apply' ? 'agent' : 'merchant';
      // `Number` accepts both 12 and '12'. A missing id becomes NaN, which equals nothing and so
      // ends in the not-found answer.
      const found = applications.findByUser(user, role).find(({ id }) => id === Number(body.application_id));
      if (!found) return notFound('申请不存在');
      return applications.submitTransfer(found)
        ? okWithMessage('已提交，我们会尽快查账')
        : refuse('已提交过，请耐心等待');
    }),
  );
  // Both outcomes go through `reviewTransfer`: calling it without a reason means that the money
  // was found, and the next event passes the reason for a failure.
  server.addEvent('商家和代理', '查到了最新的对公打款', () => applications.reviewTransfer());
  server.addEvent('商家和代理', '没有查到最新的对公打款', () => applications.reviewTransfer('未查到该账户转入的金额'));

  // The fallback text is for a review without a reason, as an approval is. `about.type` joins role
  // and status, for example `merchant_application_approved`.
  applications.onReview(({ id, role, user, status, reason }) =>
    sendNotice(chat, {
      from: 'vaxo_buz',
      to: user.profile.uuid,
      title: `${ROLE_NAMES[role]}资料${status === 'approved' ? '已通过审核' : '未通过审核'}`,
      content: reason ?? '现在可以从“商家入口”进入工作台。',
      about: { type: `${role}_application_${status}`, application_id: id },
    }),
  );

  // A function, so that the search runs when an event fires and not at start-up. It takes the last
  // pending entry in `all`, and gives undefined if nothing is pending.
  const newest = () => applications.all.findLast(({ status }) => status === 'pending');
  server.addEvent('商家和代理', '最新的入驻申请通过', () => applications.review(newest()));
  server.addEvent('商家和代理', '最新的入驻申请被拒绝', () =>
    applications.review(newest(), '营业执照照片不清晰，请重新上传'),
  );
  server.addEvent('商家和代理', '商家助手给陈建国发一条通知', () =>
    sendNotice(chat, {
      from: 'vaxo_buz',
      to: 'person-chen',
      title: '店铺资料修改已通过审核',
      about: { type: 'shop_setting_audit' },
    }),
  );
}

/** Returns the application with the form's own field names, so that the app can fill in the form again. */
const asRecord = (application: Application) => {
  const { id, role, user, form, status, at, reviewedAt, reason, transfer } = application;
  // The form is spread first so that the fields below win over form fields with the same name,
  // such as `name` or `phone`. For an agent, the last spread gets `false` and adds no `mcc_info`.
  return {
    ...form,
    id,
    applicationNumber: asRow(application).applicationNumber,
    status,
    name: user.realName?.realName,
    phone: user.profile.phone,
    id_card: user.realName?.idCard,
    created_at: formatDateTime(at),
    reviewed_at: reviewedAt && formatDateTime(reviewedAt),
    reject_reason: reason,
    corporate_transfer_verify: transfer,
    ...(role === 'merchant' && { mcc_info: findBusinessCategory(form.mcc_id) }),
  };
};

/**
 * The application number is a prefix for the role, the first eight digits of the formatted
 * submission time, and the id. A merchant application with id 12 gets SJ, eight digits, then 12.
 * `asRecord` takes the number from here, so list and detail agree.
 */
const asRow = ({ id, role, user, name, form, status, at, reviewedAt, reason }: Application) => ({
  id,
  applicationNumber: `${role === 'merchant' ? 'SJ' : 'DL'}${formatDateTime(at).replace(/\D/g, '').slice(0, 8)}${id}`,
  shopName: name,
  subjectName: name,
  name: user.realName?.realName ?? user.profile.nickname,
  status,
  applyDate: formatDateTime(at),
  reviewDate: reviewedAt && formatDateTime(reviewedAt),
  rejectReason: reason,
  recommenderUuid: form.recommender_uuid,
});
