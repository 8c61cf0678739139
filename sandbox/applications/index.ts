import { Chat } from '../chat/Chat';
import { notify } from '../chat/notices';
import { localTime } from '../core/localTime';
import { signedIn, type Platform } from '../core/Platform';
import { done, notFound, ok, page, refuse } from '../core/replies';
import { Applications, type Application, type Role } from './Applications';
import { mccWithId } from './business';
import { lookups } from './lookups';
import { papers } from './papers';

export { demonstration } from './demonstration';

const NAMES: Record<Role, string> = { merchant: '商家入驻', agent: '代理商入驻' };

/** Asking to become a merchant or an agent. */
export function endpoints(platform: Platform): void {
  const known = platform.of(Applications);
  const chat = platform.of(Chat);

  lookups(platform);
  papers(platform);

  for (const role of ['merchant', 'agent'] as const) {
    const path = `/user/buz/${role}-apply`;

    platform.on<'getMerchantApplyCheck' | 'getAgentApplyCheck'>(
      `GET ${path}/check`,
      signedIn(({ person }) => ok({ hasPendingOrApproved: known.isOpenOrApproved(person, role) })),
    );

    platform.on<'getMerchantApplyList' | 'getAgentApplyList'>(
      `GET ${path}`,
      signedIn(({ person, query }) => {
        const fitting = known.of(person, role).filter(({ status }) => !query.status || status === query.status);
        return ok(page(fitting.map(asRow), query));
      }),
    );

    platform.on<'submitMerchantApplication' | 'submitAgentApplication'>(
      `POST ${path}`,
      signedIn(({ person, body }) => {
        if (person.realName?.status !== 'success') return refuse('请先完成实名认证');
        if (known.isOpenOrApproved(person, role)) return refuse('您已提交过申请，请勿重复提交');
        const name = (role === 'merchant' && body.shop_name) || body.subject_name || person.profile.nickname;
        const { id, transfer } = known.add({ role, person, name, form: body, at: new Date() });
        return done('申请已提交，我们会在 3 个工作日内审核', { id, corporate_transfer_verify: transfer });
      }),
    );
  }

  platform.on<'getAgentApplyBasicInfo'>(
    'GET /user/buz/agent-apply/basic-info',
    signedIn(({ person: { realName, profile } }) =>
      realName?.status === 'success'
        ? ok({ name: realName.realName, phone: profile.phone, id_card: realName.idCard })
        : refuse('请先完成实名认证'),
    ),
  );

  for (const role of ['merchant', 'agent'] as const) {
    platform.on<'getMerchantApplyDetail' | 'getAgentApplyDetail'>(
      `GET /user/buz/${role}-apply/:id`,
      signedIn(({ person, params }) => {
        const found = known.of(person, role).find(({ id }) => String(id) === params.id);
        return found ? ok(asRecord(found)) : notFound('申请不存在');
      }),
    );
  }

  platform.on<'submitCorporateTransferVerify'>(
    'POST /user/buz/corporate-transfer-verify/submit',
    signedIn(({ person, body }) => {
      const role = body.biz_type === 'agent_apply' ? 'agent' : 'merchant';
      const found = known.of(person, role).find(({ id }) => id === Number(body.application_id));
      if (!found) return notFound('申请不存在');
      return known.submitTransfer(found) ? done('已提交，我们会尽快查账') : refuse('已提交过，请耐心等待');
    }),
  );
  platform.event('商家和代理', '查到了最新的对公打款', () => known.reviewTransfer());
  platform.event('商家和代理', '没有查到最新的对公打款', () => known.reviewTransfer('未查到该账户转入的金额'));

  known.onReview(({ id, role, person, status, reason }) =>
    notify(chat, {
      from: 'vaxo_buz',
      to: person.profile.uuid,
      title: `${NAMES[role]}资料${status === 'approved' ? '已通过审核' : '未通过审核'}`,
      content: reason ?? '现在可以从“商家入口”进入工作台。',
      about: { type: `${role}_application_${status}`, application_id: id },
    }),
  );

  const newest = () => known.all.findLast(({ status }) => status === 'pending');
  platform.event('商家和代理', '最新的入驻申请通过', () => known.review(newest()));
  platform.event('商家和代理', '最新的入驻申请被拒绝', () => known.review(newest(), '营业执照照片不清晰，请重新上传'));
  platform.event('商家和代理', '商家助手给陈建国发一条通知', () =>
    notify(chat, {
      from: 'vaxo_buz',
      to: 'person-chen',
      title: '店铺资料修改已通过审核',
      about: { type: 'shop_setting_audit' },
    }),
  );
}

/** As the forms read it again: with the names that they were sent under. */
const asRecord = (application: Application) => {
  const { id, role, person, form, status, at, reviewedAt, reason, transfer } = application;
  return {
    ...form,
    id,
    applicationNumber: asRow(application).applicationNumber,
    status,
    name: person.realName?.realName,
    phone: person.profile.phone,
    id_card: person.realName?.idCard,
    created_at: localTime(at),
    reviewed_at: reviewedAt && localTime(reviewedAt),
    reject_reason: reason,
    corporate_transfer_verify: transfer,
    ...(role === 'merchant' && { mcc_info: mccWithId(form.mcc_id) }),
  };
};

const asRow = ({ id, role, person, name, status, at, reviewedAt, reason }: Application) => ({
  id,
  applicationNumber: `${role === 'merchant' ? 'SJ' : 'DL'}${localTime(at).replace(/\D/g, '').slice(0, 8)}${id}`,
  shopName: name,
  subjectName: name,
  name: person.realName?.realName ?? person.profile.nickname,
  status,
  applyDate: localTime(at),
  reviewDate: reviewedAt && localTime(reviewedAt),
  rejectReason: reason,
});
