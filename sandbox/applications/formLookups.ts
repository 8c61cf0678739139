import type { MerchantRegion } from '../../src/api/base/cities';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, refuse } from '../core/replies';
import { cities } from '../location/divisions';
import { VerificationCodes } from '../signIn/VerificationCodes';
import { Applications, type Application } from './Applications';
import { getQualifications, mallCategories, mccTree } from './businessCategories';

/** The demo agent 周敏 and her district. All other districts have no agent. */
const REGIONAL_AGENT = { district: '观山湖区', code: 'LMRAG-ZHOU', label: '贵阳云栖商务服务有限公司' };

const isAgency = ({ role, status }: Application) => role === 'agent' && status === 'approved';

/** Returns the code that an agent passes on to the merchants of the region. */
const agentCodeOf = ({ id }: Application) => `LMRAG${String(id).padStart(8, '0')}`;

const OPEN_CITIES = ['贵阳市', '遵义市', '安顺市', '成都市', '重庆市'];
/** The app lists this city, but none of its districts accepts merchants yet. */
const CITY_WITHOUT_OPEN_DISTRICTS = '安顺市';

const regions = (): MerchantRegion[] =>
  cities
    .filter(({ name }) => OPEN_CITIES.includes(name))
    .map(({ id, name, districts }) => ({
      id,
      // For 遵义市, the server sends the city's name in the field `name`, and for other cities in `city`: the app must
      // read both fields.
      ...(name === '遵义市' ? { name } : { city: name }),
      areas: districts.map((district) => ({
        id: district.id,
        name: district.name,
        is_enabled: name === CITY_WITHOUT_OPEN_DISTRICTS ? 0 : 1,
        status: 1,
      })),
    }));

const isCompanyNameTaken = (applications: Applications, name: unknown) =>
  name === '贵阳老字号餐饮有限公司' || applications.all.some(({ form }) => form.subject_name === name);

/** Adds the endpoints that the application forms call while the user fills them in. */
export function addFormLookupEndpoints(server: LocalServer): void {
  const codes = server.getState(VerificationCodes);
  const applications = server.getState(Applications);

  server.addEndpoint<'getMerchantRegions'>('GET /api/public/merchant/regions', () => ok(regions()));
  server.addEndpoint<'getLianlianMccTree'>('GET /api/public/merchant/lianlian-mcc', () => ok({ tree: mccTree }));
  server.addEndpoint<'getShopCategories'>('GET /product/shop-categories', () => ok(mallCategories));
  server.addEndpoint<'getShopCategoryQualifications'>('GET /product/shop-category-qualifications', ({ query }) =>
    ok(getQualifications((query.category_ids ?? '').split(','))),
  );

  server.addEndpoint<'getMerchantApplyRegionHasAgent'>(
    'GET /user/buz/merchant-apply/region-has-agent',
    requireSignIn(({ query }) => {
      const district = cities
        .flatMap(({ districts }) => districts)
        .find(({ id }) => String(id) === query.shop_district_id);
      return ok({ hasRegionalAgent: district?.name === REGIONAL_AGENT.district });
    }),
  );

  server.addEndpoint<'validateMerchantApplyAgentCode'>(
    'POST /user/buz/merchant-apply/validate-agent-code',
    requireSignIn(({ body }) => {
      if (body.agent_code === REGIONAL_AGENT.code)
        return ok({ agent_uuid: 'person-zhou', label: REGIONAL_AGENT.label });
      const agent = applications.all.find((each) => isAgency(each) && agentCodeOf(each) === body.agent_code);
      return agent ? ok({ agent_uuid: agent.user.profile.uuid, label: agent.name }) : refuse('代理商识别码不存在');
    }),
  );

  server.addEndpoint<'checkMerchantSubjectName'>(
    'GET /user/buz/merchant-apply/check-subject-name',
    requireSignIn(({ query }) => ok({ exists: isCompanyNameTaken(applications, query.subject_name) })),
  );

  // These SMS codes stay valid after a check: the form sends the code again each time the user passes this step.
  server.addEndpoint<'sendMerchantApplyAdminPhoneCode'>(
    'POST /user/buz/merchant-apply/admin-phone/send-sms',
    requireSignIn(({ body }) => {
      codes.send(body.admin_phone, 'merchant_apply');
      return okWithMessage('验证码已发送');
    }),
  );
  server.addEndpoint<'verifyMerchantApplyAdminPhoneCode'>(
    'POST /user/buz/merchant-apply/admin-phone/verify-sms',
    requireSignIn(({ body }) =>
      codes.isValid(body.admin_phone, 'merchant_apply', body.code)
        ? okWithMessage('验证成功')
        : refuse('管理员手机号验证码错误'),
    ),
  );
  for (const role of ['merchant', 'agent'] as const) {
    server.addEndpoint<'sendMerchantApplyContactEmailCode' | 'sendAgentApplyContactEmailCode'>(
      `POST /frontend/${role}/apply/send-contact-email-code`,
      requireSignIn(({ body }) => {
        codes.send(body.email, `${role}_apply`);
        return okWithMessage('验证码已发送');
      }),
    );
    server.addEndpoint<'verifyMerchantApplyContactEmailCode' | 'verifyAgentApplyContactEmailCode'>(
      `POST /frontend/${role}/apply/verify-contact-email-code`,
      requireSignIn(({ body }) =>
        codes.isValid(body.email, `${role}_apply`, body.code) ? okWithMessage('验证成功') : refuse('邮箱验证码错误'),
      ),
    );
  }
}
