import type { AgentApplicationRecord } from '../../../api/account/agentApplication';
import { readText } from '../../../api/core/fields';
import type { Section } from '../common/Facts';
import { dayOf } from '../common/moments';
import { FOREVER } from '../common/papers/days';
import { subjectTypeName } from '../common/papers/subjectTypes';
import { keptBranch, summaryOf } from '../common/summary';
import type { AgentApplyForm } from './agentForm';
import type { Applicant } from './checks';
import { FIELDS } from './fields';

const accountTypeName = (type: unknown) => (type === 'corporate' ? '对公账户' : '法人代表个人账户');

/** What stands in an agent's application, in the order of its form, whether it is about to be sent or was sent before. */
function sectionsOf(
  valueOf: (name: keyof typeof FIELDS) => unknown,
  { name, phone, idCard }: Partial<Record<keyof Applicant, unknown>>,
): Section[] {
  const { fact, given } = summaryOf(FIELDS, (name) => {
    const value = valueOf(name);
    const { look } = FIELDS[name];
    if (look === 'lastDay') return readText(value) ? dayOf(value) : FOREVER;
    return look === 'day' ? dayOf(value) : value;
  });
  const letter = given('authorizationLetterUrl');
  return [
    {
      title: '一、基本信息',
      facts: [
        { label: '姓名：', value: name, isName: true },
        { label: '手机号：', value: phone },
        { label: '身份证号：', value: idCard },
        fact('contactEmail'),
      ],
    },
    {
      title: '二、代理区域',
      facts: [
        {
          label: '省/市/区：',
          value: (['regionProvince', 'regionCity', 'regionDistrict'] as const)
            .map((name) => readText(valueOf(name)))
            .filter(Boolean)
            .join(' / '),
        },
      ],
    },
    {
      title: '三、主体与营业执照',
      facts: [
        fact('subjectName', { isName: true }),
        { label: FIELDS.subjectType.label, value: subjectTypeName(readText(valueOf('subjectType'))) },
        fact('businessLicenseNo'),
        given('businessLicenseUrl'),
        fact('businessLicenseValidFrom'),
        fact('businessLicenseValidTo'),
        fact('businessLicenseRegisteredAddress', { lines: 5 }),
        fact('businessLicenseBusinessScope', { lines: 8 }),
        fact('businessLicenseLegalRepresentative'),
      ],
    },
    {
      title: '四、法人身份证',
      facts: [
        fact('legalPersonName'),
        fact('legalPersonIdCard'),
        given('legalIdFrontUrl'),
        given('legalIdBackUrl'),
        fact('legalIdValidFrom'),
        fact('legalIdValidTo'),
      ],
    },
    { title: '五、代理商资质', facts: [fact('agentCertificateNo'), given('agentCertificateUrl')] },
    ...(letter ? [{ title: '六、授权书', facts: [letter] }] : []),
    {
      title: `${letter ? '七' : '六'}、结算银行卡`,
      facts: [
        {
          label: FIELDS.settlementAccountType.label,
          value: accountTypeName(valueOf('settlementAccountType')),
          isName: true,
        },
        fact('bankName'),
        fact('bankAccount'),
        { label: '开户支行（联行号）：', value: keptBranch(valueOf('cnapsName'), valueOf('cnapsCode')) },
      ],
    },
  ];
}

export const formSections = (form: AgentApplyForm, applicant: Partial<Applicant> = {}) =>
  sectionsOf((name) => form[name], applicant);

export const recordSections = (record: AgentApplicationRecord) =>
  sectionsOf((name) => FIELDS[name].at && record[FIELDS[name].at], { ...record, idCard: record.id_card });
