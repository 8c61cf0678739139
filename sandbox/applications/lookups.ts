/*
 * Answers the lookups that the application forms make before they are submitted. The region and
 * category endpoints return fixed catalogues without a sign-in; the others are wrapped in
 * `signedIn`. Agent codes and company names are checked against the applications in the platform's
 * state. Phone and email codes come in pairs of endpoints: one sends a code for a purpose, and the
 * other checks it with that same purpose.
 */
import type { MerchantRegion } from '../../src/api/base/cities';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, refuse } from '../core/replies';
import { cities } from '../location/divisions';
import { SmsCodes } from '../signIn/SmsCodes';
import { Applications, type Application } from './Applications';
import { mallCategories, mccTree, qualificationsFor } from './business';

/** Of the district that 周敏 looks after; the others have nobody. */
const AGENT = { district: '观山湖区', code: 'LMRAG-ZHOU', label: '贵阳云栖商务服务有限公司' };

/**
 * The code of an agent whose application is pending or rejected is therefore not accepted.
 */
const isAgency = ({ role, status }: Application) => role === 'agent' && status === 'approved';

/** What an agent finds in the app, and tells the merchants of the region. */
const codeOf = ({ id }: Application) => `LMRAG${String(id).padStart(8, '0')}`;

/**
 * The names must match those in `cities` exactly. `CLOSED` has to be in this list too, or its
 * districts would vanish instead of appearing as disabled.
 */
const OPEN = ['贵阳市', '遵义市', '安顺市', '成都市', '重庆市'];
/** All of its districts are still closed. */
const CLOSED = '安顺市';

/**
 * Districts of 安顺市 come out with `is_enabled` 0, those of 贵阳市 with 1, and `status` is 1 for both.
 * A reader must look for the city's name in `city` and in `name`.
 */
const regions = (): MerchantRegion[] =>
  cities
    .filter(({ name }) => OPEN.includes(name))
    .map(({ id, name, districts }) => ({
      id,
      // One row was entered without the field that the others have.
      ...(name === '遵义市' ? { name } : { city: name }),
      areas: districts.map((district) => ({
        id: district.id,
        name: district.name,
        is_enabled: name === CLOSED ? 0 : 1,
        status: 1,
      })),
    }));

/**
 * One fixed name counts as taken without any application. Other names are compared exactly with
 * the applications of both roles, whatever their status, so a rejected one still blocks its name.
 */
const isTaken = (applications: Applications, name: unknown) =>
  name === '贵阳老字号餐饮有限公司' || applications.all.some(({ form }) => form.subject_name === name);

/** What the forms ask for while they are filled in. */
export function lookups(platform: Platform): void {
  const codes = platform.of(SmsCodes);
  const applications = platform.of(Applications);

  platform.on<'getMerchantRegions'>('GET /api/public/merchant/regions', () => ok(regions()));
  platform.on<'getLianlianMccTree'>('GET /api/public/merchant/lianlian-mcc', () => ok({ tree: mccTree }));
  platform.on<'getShopCategories'>('GET /product/shop-categories', () => ok(mallCategories));
  // '3,7' becomes ['3', '7']. Without the parameter, the list holds one empty string and is not
  // empty.
  platform.on<'getShopCategoryQualifications'>('GET /product/shop-category-qualifications', ({ query }) =>
    ok(qualificationsFor((query.category_ids ?? '').split(','))),
  );

  platform.on<'getMerchantApplyRegionHasAgent'>(
    'GET /user/buz/merchant-apply/region-has-agent',
    signedIn(({ query }) => {
      // Query values are text, so the id is converted before comparing. An unknown district stays
      // undefined and gives `false`, not an error.
      const district = cities
        .flatMap(({ districts }) => districts)
        .find(({ id }) => String(id) === query.shop_district_id);
      return ok({ hasRegionalAgent: district?.name === AGENT.district });
    }),
  );

  platform.on<'validateMerchantApplyAgentCode'>(
    'POST /user/buz/merchant-apply/validate-agent-code',
    signedIn(({ body }) => {
      // This agent has no need of an application, so the fixed code is tried first.
      if (body.agent_code === AGENT.code) return ok({ agent_uuid: 'person-zhou', label: AGENT.label });
      // Codes are computed from the id and not stored: id 42 gives LMRAG00000042. The whole code
      // must match, including the zeros and capitals.
      const agent = applications.all.find((each) => isAgency(each) && codeOf(each) === body.agent_code);
      return agent ? ok({ agent_uuid: agent.person.profile.uuid, label: agent.name }) : refuse('代理商识别码不存在');
    }),
  );

  platform.on<'checkMerchantSubjectName'>(
    'GET /user/buz/merchant-apply/check-subject-name',
    signedIn(({ query }) => ok({ exists: isTaken(applications, query.subject_name) })),
  );

  // The codes are sent along again on each way through the form, so none is spent.
  platform.on<'sendMerchantApplyAdminPhoneCode'>(
    'POST /user/buz/merchant-apply/admin-phone/send-sms',
    signedIn(({ body }) => {
      codes.send(body.admin_phone, 'merchant_apply');
      return done('验证码已发送');
    }),
  );
  platform.on<'verifyMerchantApplyAdminPhoneCode'>(
    'POST /user/buz/merchant-apply/admin-phone/verify-sms',
    signedIn(({ body }) =>
      codes.fits(body.admin_phone, 'merchant_apply', body.code) ? done('验证成功') : refuse('管理员手机号验证码错误'),
    ),
  );
  // For merchants, the purpose is `merchant_apply`, the same as for the administrator's phone.
  // Phone number and email address keep the two codes apart.
  for (const role of ['merchant', 'agent'] as const) {
    platform.on<'sendMerchantApplyContactEmailCode' | 'sendAgentApplyContactEmailCode'>(
      `POST /frontend/${role}/apply/send-contact-email-code`,
      signedIn(({ body }) => {
        codes.send(body.email, `${role}_apply`);
        return done('验证码已发送');
      }),
    );
    platform.on<'verifyMerchantApplyContactEmailCode' | 'verifyAgentApplyContactEmailCode'>(
      `POST /frontend/${role}/apply/verify-contact-email-code`,
      signedIn(({ body }) =>
        codes.fits(body.email, `${role}_apply`, body.code) ? done('验证成功') : refuse('邮箱验证码错误'),
      ),
    );
  }
}
